import dayjs from 'dayjs'
import { reactive } from 'vue'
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

/** By the phone's clock, whatever hour follows; today where a text names no day. */
function dayOf(text?: string) {
  const day = dayjs(text || undefined)
  return (day.isValid() ? day : dayjs()).toDate()
}

async function pickDay(columnsType: string[], { title = '请选择日期', value, min = '1900-01-01', max = '2100-12-31' }: Day) {
  const minDate = dayOf(min)
  const maxDate = dayOf(max)

  /** The day that is offered nearest to this one. */
  function offered([year, month, day = '1']: string[]) {
    const nearest = new Date(Number(year), Number(month), 0) // the month's last day
    nearest.setDate(Math.min(Number(day), nearest.getDate()))
    return partsOf(nearest < minDate ? minDate : nearest > maxDate ? maxDate : nearest).slice(0, columnsType.length)
  }

  const wheels = reactive({
    columnsType, minDate, maxDate, modelValue: offered(partsOf(dayOf(value))),
    // left to themselves, they turn to the first day where a month lacks the one that was marked
    'onUpdate:modelValue': (turned: string[]) => { wheels.modelValue = offered(turned) },
  })
  const chosen = await turn(title, 'date', wheels)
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
