/*
 * Feeds failureText failures of different shapes and expects the text that a user would be told.
 */
import { expect, test } from 'vitest'
import { failureText } from './failure'

// The first row has two messages, which fixes their order. The HTML page is no JSON and the
// TypeError's message has no Chinese character, so both give the fallback.
test.each([
  ['its own message', { message: '没有权限', data: { message: '其他' } }, '没有权限'],
  ['the message of the answer', { statusCode: 400, data: { message: '手机号已存在' } }, '手机号已存在'],
  ['the message of an upload\'s answer', { statusCode: 400, data: '{"message":"图片过大"}' }, '图片过大'],
  ['an error page', { statusCode: 502, data: '<html>Bad Gateway</html>' }, '提交失败'],
  ['an answer without a body', { statusCode: 500, data: null }, '提交失败'],
  ['a message that is no text', { data: { message: { code: 1 } } }, '提交失败'],
  ['no answer at all', { errMsg: 'timeout' }, '提交失败'],
  ['an error of ours', new Error('当前社区未开通应急管理！'), '当前社区未开通应急管理！'],
  ['an error of the browser', new TypeError('x is not a function'), '提交失败'],
  ['nothing', undefined, '提交失败'],
])('%s', (_, failure, text) => {
  expect(failureText(failure, '提交失败')).toBe(text)
})
