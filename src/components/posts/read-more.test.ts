import { expect, test } from 'vitest'
import { openFixture } from '../../../test/app'

test('post text: a long text unfolds; a guest can copy a comment, but is sent to sign-in for a reply', async () => {
  const app = await openFixture('/src/components/posts/read-more.fixture.vue')
  const text = app.screen.locator('[data-text=post]')
  const folded = (await text.boundingBox())!.height
  await app.tap('查看全文')
  await app.see('收起')
  expect((await text.boundingBox())!.height).toBeGreaterThan(folded + 20)
  expect(await app.screen.getByText('精华').count()).toBe(2)

  await app.tap('谢谢分享')
  await app.tap('复制')
  await app.gone('投诉举报')
  expect(await app.page.evaluate('navigator.clipboard.readText()')).toBe('谢谢分享，学到了！')
  await app.tap('谢谢分享')
  await app.screen.getByRole('button', { name: '回复', exact: true }).click()
  await app.at('page-person/login/login-accredit/login-accredit')
  await app.page.goBack()
  await app.see('投诉举报')
  await app.see('回复0次')
})

test('tabs: several taps at once change the tab once', async () => {
  const app = await openFixture('/src/components/posts/read-more.fixture.vue')
  await app.page.evaluate('for (const tab of document.querySelectorAll("[role=tab]")) tab.click()')
  await app.see('换了1次')
  await app.page.waitForTimeout(500)
  await app.tap('置顶')
  await app.see('换了2次')
})
