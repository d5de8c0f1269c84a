import type { CardLine } from '@/components/list/ListCard.vue'

/** The lines of a register's card, from values by their labels. What is missing stays empty. */
export const cardLines = (values: Record<string, string | number | undefined>): CardLine[] =>
  Object.entries(values).map(([label, value]) => ({ label: `${label}：`, value: String(value ?? ''), missing: '' }))
