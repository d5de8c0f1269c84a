import type { TaskResultRecord } from '@/api/taskcenter'

/** Side by side; who has no name is left out. */
export const namesOf = (people: readonly Pick<TaskResultRecord, 'userName'>[]) =>
  people.map(one => one.userName).filter(Boolean).join('、')
