import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import type { TaskRecord } from '@/api/taskcenter'
import { notice } from '@/platform/toast'
import { fullView } from './fullView'
import TaskDetailBlock from './TaskDetailBlock.vue'
import type { DetailView } from './view'

const server = vi.hoisted(() => ({ asked: [] as string[], answers: {} as Record<string, unknown> }))

vi.mock('@/api/taskcenter', () => Object.fromEntries(
  ['gridTaskList', 'taskResult', 'taskReason', 'resultPicture', 'pingjiaContent'].map(call => [call, async () => {
    server.asked.push(call)
    if (!(call in server.answers)) throw { statusCode: 500 }
    return server.answers[call]
  }])))

const step = (processingResults: string, hour: number, userId = 1) => ({ userId, processingResults, dateTime: `2024-05-01T${hour}:00:00` })

beforeEach(() => {
  server.asked = []
  server.answers = {
    gridTaskList: { data: [step('完成任务', 15), step('催办任务', 14, 2), step('催办任务', 13), step('认领任务', 12), step('完成任务', 11)] },
    taskResult: [
      { userId: 1, userName: '甲', userTel: '154', isComplete: true, comment: '执行人员' },
      { userId: 2, userName: '乙', isComplete: false },
    ],
    taskReason: '需要协同',
    resultPicture: { resultsPictureImagePath: ['/a/b/c/d.jpg'] },
    pingjiaContent: [
      { taskInitiationType: 0, serviceQualityStars: 1, serviceEfficiencyStars: 1, serviceAttitudeStars: 1 },
      {
        taskInitiationType: 1, commentatorsNumber: 2,
        serviceQualityStars: 3.2, serviceEfficiencyStars: 0, serviceAttitudeStars: 0.5,
      },
    ],
  }
})

/** The words on the screen, once every answer is there. */
async function shown(record: object, change: Partial<DetailView> = {}) {
  const task = {
    id: 7, meetingDetailsId: 8, createDate: '2024-05-01T10:00:00', taskCompletionTime: '2024-05-01T18:00:00', ...record,
  } as TaskRecord
  const screen = document.createElement('div')
  const app = createApp(() => h(TaskDetailBlock, { task, view: { ...fullView(task), ...change } }))
  app.mount(screen)
  onTestFinished(() => app.unmount())
  await new Promise(turn => setTimeout(turn))
  return screen.textContent!.replace(/\s/g, '').replaceAll('2024-05-01', '')
}

test.each<[type: number, state: number, people: number | undefined, more: string, has: string[], lacks: string[]]>([
  [1, 20, undefined, '', ['服务对象', '任务范围全社区', '认领任务时间：12', '处理人甲处理人电话154', '处理人乙处理人电话无'], ['过程描述', '评分']],
  [1, 3, 1, '', ['第1次催办时间：13:00:00第2次催办时间：14'], ['处理情况']],
  [2, 30, 1, 'taskReason pingjiaContent', ['完成任务时间：15', '处理原因需要协同', '居民评分：居民评价人数：2质量：满意效率：态度：极差'], ['空评分']],
  [4, 30, 1, 'pingjiaContent', ['服务对象', '处理结果无'], ['处理原因', '已认领人数']],
  [4, 3, 5, '', ['发起单位', '任务地址', '任务开始时间无', '已认领人数：2任务领取人：甲、乙'], ['任务处理人', '认领任务时间', '处理人电话']],
  [4, 30, 5, 'pingjiaContent', ['任务处理人：甲居民评分', '完成任务时间：18'], ['过程描述']],
  [6, 1, undefined, '', ['发起单位', '处理单位'], ['任务范围', '会议时间']],
  [6, 20, undefined, '', ['议事人员甲、乙'], ['会议纪要', '处理人电话']],
  [6, 30, undefined, 'resultPicture', ['与会人员甲会议纪要执行人员甲处理图片'], ['评分', '过程描述']],
  [7, 30, undefined, '', ['过程描述'], ['任务范围', '处理人', '评分']],
])('type %d at %d for %j people', async (taskType, taskStatus, tasksPeopleNumber, more, has, lacks) => {
  const text = await shown({ taskType, taskStatus, tasksPeopleNumber })
  expect(server.asked.sort()).toEqual(`gridTaskList taskResult ${more}`.trim().split(' ').sort())
  for (const words of has) expect(text).toContain(words)
  for (const words of lacks) expect(text).not.toContain(words)
})

test.each([1, 5])('nothing is said of the people of a task for %d when they can\'t be read', async tasksPeopleNumber => {
  delete server.answers.taskResult
  const text = await shown({ taskType: 4, taskStatus: 30, tasksPeopleNumber })
  expect(text).not.toMatch(/已认领人数|处理人/)
  expect(text).toContain('居民评分')
  expect(notice.text).toBe('获取处理结果失败!')
})

test.each([
  [[], '处理人无过程描述无处理结果无处理原因需要协同'],
  [undefined, '处理人过程描述处理结果处理原因需要协同'],
])('with the results %j, the first handler\'s card stands all the same', async (results, card) => {
  if (results) server.answers.taskResult = results
  else delete server.answers.taskResult
  const people = { handlers: { name: true, firstOnly: true, reason: true } }
  expect(await shown({ taskType: 1, taskStatus: 30 }, { people })).toContain(card)
})

test.each([[12345, '处理原因12345'], [0, '处理原因0'], [{}, '']])('the reason %j is shown as "%s"', async (taskReason, words) => {
  server.answers.taskReason = taskReason
  const text = await shown({ taskType: 1, taskStatus: 30 })
  expect(/处理原因\w*/.exec(text)?.[0] ?? '').toBe(words)
})

test.each([[1, 'taskReason', '处理原因'], [6, 'resultPicture', '处理图片']])('type %d without %s says what is missing', async (taskType, call, part) => {
  delete server.answers[call]
  expect(await shown({ taskType, taskStatus: 30 })).toContain(`${part}加载失败重新加载`)
})

test('a task for one person shows as much of a plan as it has', async () => {
  const text = await shown({ taskType: 4, taskStatus: 3, tasksPeopleNumber: 1, taskStartTime: '2024-05-01T09:00:00' })
  expect(text).toContain('任务开始时间09:00:00')
  expect(text).not.toContain('任务时长')
})

test('a view keeps one member\'s steps, in its own order', async () => {
  const text = await shown({ taskType: 1, taskStatus: 20 }, { timeline: { steps: ['urged', 'claimed', 'created'], whose: { userId: '2' } } })
  expect(text).toContain('办理进度第1次催办时间：14:00:00发起任务时间：10:00:00处理情况')
})

test('without a task to ask about, the record stands alone', async () => {
  expect(await shown({ taskType: 1, taskStatus: 30 }, { taskId: null })).toMatch(/发起任务时间：10:00:00完成任务时间：18:00:00$/)
  expect(server.asked).toEqual([])
})
