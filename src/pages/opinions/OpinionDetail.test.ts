/*
 * Mounts the detail page of an opinion against a faked task API and checks two things for each
 * state of a record: which requests go out, and which blocks of text appear. The fakes write every
 * call into one shared list, which is emptied before each mount. The words on the screen are
 * stripped of spaces and of the date, so that expectations can be written as plain runs of text.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { createApp } from 'vue'
import OpinionDetail from './OpinionDetail.vue'

/**
 * Has to be hoisted: vitest moves vi.mock above the imports, and its factory would otherwise reach
 * for a variable that does not exist yet.
 */
const asked = vi.hoisted(() => [] as string[])

vi.mock('@/api/taskcenter', () => {
  // Notes the call before it answers. The task's id comes either bare or as TaskCenterId in a
  // query, and both are noted alike, as in "history:7".
  const answering = (name: string, answer: unknown) => async (about: number | { TaskCenterId: number }) => {
    asked.push(`${name}:${typeof about === 'object' ? about.TaskCenterId : about}`)
    return answer
  }
  // Newest first: the index is taken from 15, so 完成任务 is at 15:00 and 接受任务 at 11:00.
  const steps = ['完成任务', '提交推送理由', '催办任务', '认领任务', '接受任务']
  return {
    gridTaskList: answering('history', {
      data: steps.map((processingResults, i) => ({ processingResults, dateTime: `2024-05-01T${15 - i}:00:00` })),
    }),
    taskResult: answering('handlers', [{ userName: '甲', userTel: '154', comment: '上门' }]),
    partyVisitEvaluation: answering('ratings', [{
      taskInitiationType: 1, commentatorsNumber: 3, serviceQualityStars: 3.2, serviceEfficiencyStars: 4, serviceAttitudeStars: 5,
    }]),
  }
})

/** The words on the screen, once every answer is there. */
async function shown(record: object, isExtended = false) {
  // Emptied in place, because the fakes hold on to this very array.
  asked.length = 0
  // The record is spread last, so a case can override a default, such as taskCenterId with null.
  const opinion = {
    id: 1, taskCenterId: 7, taskType: 1, partyMemberIsEvaluation: false,
    createDate: '2024-05-01T10:00:00', taskCompletionTime: '2024-05-01T18:00:00', ...record,
  }
  const screen = document.createElement('div')
  const app = createApp(OpinionDetail, { opinion, isExtended })
  app.mount(screen)
  onTestFinished(() => app.unmount())
  // A timer fires only after the pending promise callbacks have run, so the faked answers are on
  // the screen by then.
  await new Promise(turn => setTimeout(turn))
  return screen.textContent!.replace(/\s/g, '').replaceAll('2024-05-01', '')
}

/**
 * The filter below keeps this order, so the expected strings in the table must follow it too.
 */
const blocks = ['忽略原因', '计划完成任务人数', '办理进度', '认领任务时间', '推送任务时间', '处理人电话', '过程描述', '居民评分', '做出评价']

test.each<[record: object, calls: string, blocks: string]>([
  [{ taskStatus: 1, taskCenterId: null }, '', ''],
  [{ taskStatus: 30, taskCenterId: null }, '', ''],
  [{ taskStatus: 2 }, '', '办理进度'],
  [{ taskStatus: 3 }, 'history', '办理进度 认领任务时间'],
  [{ taskStatus: 20 }, 'handlers history', '办理进度 认领任务时间 处理人电话'],
  [{ taskStatus: 30 }, 'handlers history ratings', '办理进度 认领任务时间 处理人电话 过程描述 居民评分 做出评价'],
  [{ taskStatus: 30, partyMemberIsEvaluation: true }, 'handlers history ratings', '办理进度 认领任务时间 处理人电话 过程描述 居民评分'],
  [{ taskStatus: 30, taskType: 4 }, 'handlers history ratings', '办理进度 认领任务时间 处理人电话 过程描述 居民评分'],
  [{ taskStatus: 30, taskType: 6 }, 'history', '办理进度 认领任务时间'],
  [{ taskStatus: 30, taskType: 7 }, 'handlers history', '办理进度 认领任务时间 过程描述'],
  [{ taskStatus: 30, tasksPeopleNumber: 2 }, 'history ratings', '计划完成任务人数 办理进度 居民评分 做出评价'],
  [{ taskStatus: 40, taskCenterId: null }, '', '忽略原因'],
])('%o asks for "%s" and shows "%s"', async (record, calls, expected) => {
  const words = await shown(record)
  expect(blocks.filter(block => words.includes(block)).join(' ')).toBe(expected)
  // Sorted because the order of requests does not matter; the table therefore lists calls
  // alphabetically. The suffix 7 proves that the task's id was sent and not the opinion's, which
  // is 1. Splitting an empty string gives one empty entry, which filter(Boolean) removes.
  expect(asked.sort()).toEqual(calls.split(' ').filter(Boolean).map(call => `${call}:7`))
})

test('only the extended page tells stage, time and result', async () => {
  const record = {
    taskStatus: 20, taskCenterId: null, tasksPeopleNumber: 2, taskInitiationType: 9, specificContent: '修灯',
    pictureImagePath: ['/a/b/c/d.jpg'], attachment: ['/a/b/c/e.pdf'],
  }
  // One unbroken run of text also checks the order of the blocks and that nothing stands between
  // them.
  expect(await shown(record)).toContain('民意来源党员具体内容修灯描述图片计划完成任务人数2')
  expect(await shown(record, true))
    .toContain('民意来源党员民意状态办理中发起时间10:00:00具体内容修灯需求凭证处理结果暂无处理结果处理附件e.pdf计划完成任务人数2')
})
