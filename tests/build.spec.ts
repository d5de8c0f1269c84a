/*
 * Checks that the version text ends in -test after its digits and dots.
 */
import { expect, test } from './app'

test('a build with features under test says so in its version', { tag: '@testBuild' }, async ({ app }) => {
  await app.login('GridMember')
  await app.tap('工作台')
  await expect(app.screen.getByText('应用版本')).toHaveText(/v[\d.]+-test$/)
})
