import type { ServiceStars } from '@/api/taskcenter'
import { useForm, type Check } from '@/composables/useForm'

/** What a finished service is rated by, in the order shown. */
export const aspects = [
  { key: 'serviceQualityStars', name: '质量' },
  { key: 'serviceEfficiencyStars', name: '效率' },
  { key: 'serviceAttitudeStars', name: '态度' },
] as const

/** A rating to be given, with a star at least for each aspect; `refusal` words what is said of a missing one. */
export const useServiceStars = (refusal: (name: string) => Pick<Check<ServiceStars>, 'text' | 'duration'>) => useForm<ServiceStars>(
  { serviceQualityStars: 0, serviceEfficiencyStars: 0, serviceAttitudeStars: 0 },
  aspects.map(({ key, name }) => ({ key, fails: stars => !stars[key], ...refusal(name) })),
)
