import { isSameCode, type Option } from '@/units/options'
import { lateOverlay } from './overlays'
import { toast } from './toast'

type Wheels = 'options' | 'date' | 'time'

const turn = (title: string, kind: Wheels, settings: object) => lateOverlay<(string | number)[]>(
  () => import('@/components/dialogs/PickerSheet.vue'), { title, kind, settings })

interface OneOf<T> {
  title: string
  options: readonly Option<T>[]
  /** Where the wheel starts. */
  value?: unknown
}

/** Resolves with the chosen option's value, or with nothing when the user leaves it as it is. */
export async function pickOne<T>({ title, options, value }: OneOf<T>): Promise<T | undefined> {
  if (!options.length) {
    toast('暂无数据')
    return undefined
  }
  const columns = options.map(({ text }, position) => ({ text, value: position }))
  const start = Math.max(0, options.findIndex(option => isSameCode(option.value, value)))
  const chosen = await turn(title, 'options', { columns, modelValue: [start] })
  return chosen && options[chosen[0] as number]?.value
}

/** An option that leads to others. */
export interface Branch {
  text: string
  children?: readonly Branch[]
}

const numbered = (branches: readonly Branch[]): object[] => branches.map(({ text, children }, position) =>
  ({ text, value: position, ...(children && { children: numbered(children) }) }))

interface BranchOf {
  title: string
  options: readonly Branch[]
  /** The position on each wheel where it starts. */
  value?: number[]
  onTurn?: () => void
}

/** One wheel for each step, each showing what belongs to the step before it; resolves with the positions. */
export const pickBranch = async ({ title, options, value = [], onTurn }: BranchOf) =>
  await turn(title, 'options', { columns: numbered(options), modelValue: value, onChange: onTurn }) as number[] | undefined

interface Day {
  title?: string
  /** YYYY-MM-DD, like the answer; today when empty. */
  value?: string
  min?: string
  max?: string
}

const twoDigits = (number: number) => String(number).padStart(2, '0')
const partsOf = (day: Date) => [String(day.getFullYear()), twoDigits(day.getMonth() + 1), twoDigits(day.getDate())]

/** Midnight on the phone's clock; `new Date('2024-03-05')` would be midnight in Greenwich. */
function dayOf(text: string) {
  const [year, month = 1, day = 1] = text.split('-').map(Number)
  return new Date(year!, month - 1, day)
}

async function pickDay(columnsType: string[], { title = '请选择日期', value, min = '1900-01-01', max = '2100-12-31' }: Day) {
  const start = partsOf(value ? dayOf(value) : new Date()).slice(0, columnsType.length)
  const chosen = await turn(title, 'date', { columnsType, modelValue: start, minDate: dayOf(min), maxDate: dayOf(max) })
  return chosen?.join('-')
}

/** Resolves with YYYY-MM-DD. */
export const pickDate = (day: Day = {}) => pickDay(['year', 'month', 'day'], day)

/** Takes and resolves with YYYY-MM. */
export const pickMonth = (month: Day = {}) => pickDay(['year', 'month'], { title: '请选择月份', ...month })

/** Resolves with HH:mm. */
export async function pickTime({ title = '请选择时间', value }: { title?: string; value?: string } = {}) {
  const now = new Date()
  const start = value ? value.split(':').slice(0, 2) : [now.getHours(), now.getMinutes()].map(twoDigits)
  const chosen = await turn(title, 'time', { modelValue: start })
  return chosen?.join(':')
}
