/*
 * Tests how a task's proof is judged and how its close-out is sent. Only the lowest layer of
 * requests is mocked, so the paths and bodies are those that the real API functions build.
 */
import { expect, test, vi } from 'vitest'
import { patch, upload } from '@/api/request'
import type { TaskRecord } from '@/api/taskcenter'
import { judgeProof, sendCloseOut } from './closeOut'

vi.mock('@/api/request', () => ({ patch: vi.fn(), upload: vi.fn() }))
vi.mock('@/platform/files', () => ({ dropFile: vi.fn() }))

const task = (taskCompletionType?: number) => ({ id: 7, taskCompletionType }) as TaskRecord
const PATH = '/taskcenter/7/administrator'
const texts = { processingResults: '完成', comment: '清扫' }

// Only kind 3 asks for proof here. There, a description without a picture is as incomplete as a
// picture without a description, and the result alone decides between `thin` and `missing`.
test.each<[kind: number, comment: string, result: string, pictures: string[], verdict: string]>([
  [1, '', '', [], 'enough'], [2, '', '', [], 'enough'], [3, '清扫', '', ['a'], 'enough'],
  [3, '清扫', '', [], 'missing'], [3, '', '', ['a'], 'missing'], [3, '清扫', '完成', [], 'thin'], [3, '', '完成', ['a'], 'thin'],
])('proof kind %d with %j, %j and %j is %s', (kind, comment, processingResults, voucherPicturesImagePath, verdict) => {
  expect(judgeProof(task(kind), { comment, processingResults, voucherPicturesImagePath })).toBe(verdict)
})

// A missing or unknown kind counts as needing no proof: the texts are then left out, and only the
// users are sent.
test.each<[kind: number | undefined, body: object]>([
  [undefined, { userId: [1] }], [1, { userId: [1] }], [2, { userId: [1] }], [9, { userId: [1] }],
  [3, { userId: [1], ...texts, voucherPicturesImagePath: [] }],
])('without pictures, proof kind %j sends %j', async (kind, body) => {
  await sendCloseOut(task(kind), [1], { ...texts, voucherPicturesImagePath: [] })
  expect(patch).toHaveBeenLastCalledWith(PATH, body)
})

// An upload carries the users as JSON text, where the plain request has an array. The last
// argument names the picture field for several files and is null for one.
test.each([[['a'], null], [['a', 'b'], 'voucherPicturesImagePath']])('the pictures %j are uploaded', async (pictures, several) => {
  await sendCloseOut(task(3), [1, 2], { ...texts, voucherPicturesImagePath: pictures })
  expect(upload).toHaveBeenLastCalledWith(
    PATH, { voucherPicturesImagePath: pictures }, { userId: '[1,2]', ...texts }, true, 'userId', several)
})
