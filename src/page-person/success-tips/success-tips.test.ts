import { test } from 'vitest'
import { openApp } from '../../../test/app'

test('closed account: says what happens next, and leads home without the earlier screens', async () => {
  const app = await openApp('/page-person/about-platform/about-platform')
  await app.open('/page-person/success-tips/success-tips?pageType=deleteAccount')
  await app.see('账户注销申请已受理，平台将在您的业务全部完结后注销账户。')
  await app.tap('返回首页')
  await app.at('pages/index/index')
  await app.page.locator('.page[data-route="page-person/about-platform/about-platform"]').waitFor({ state: 'detached' })
})
