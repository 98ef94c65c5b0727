import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('about screen: the introduction runs no scripts, and its links open outside the app', async () => {
  const Introduction =
    '<p>  种地有问题</p><IMG src="x" width="2000" onerror="document.title=\'x\'"><script>document.title="x"</script><a href="https://outside.example/">官网</a><img src="/logo.svg" width="50" height="50" usemap="#shop" alt="店铺"><map name="shop"><area shape="default" href="https://outside.example/"></map>'
  const app = await openApp('/page-person/about-platform/about-platform', {
    answers: {
      'quelmora.introduction.get': { reply: { Data: { Introduction, CustomerPhoneNumber: '4001' } } },
      'tarvex.application.version.get': {
        reply: { Data: { AppVersion: { Version: '1.1.0', IsForceUpdate: 0, DownloadUrl: '' } } }
      }
    }
  })
  await app.tap('稍后进行')
  await app.see('\u2003\u2003种地有问题')
  expect(await app.page.title()).not.toBe('x')
  expect(await app.screen.evaluate(screen => screen.scrollWidth <= screen.clientWidth)).toBe(true)

  await app.page.context().route('https://outside.example/', route => route.fulfill({ body: '' }))
  for (const link of [app.screen.getByText('官网'), app.screen.getByAltText('店铺')]) {
    const opening = app.page.waitForEvent('popup')
    await link.click({ force: true })
    const opened = await opening
    await opened.waitForURL('https://outside.example/')
    await opened.close()
  }
  await app.screen.getByRole('button', { name: '拨打客服电话' }).click()
  await app.see('4001')
  await app.tap('取消')
  await app.open('/page-person/about-platform/about-platform')
  await app.tap('新版本')
  await app.see('确认升级到最新版？')
  await app.tap('取消')
  await app.tap('隐私政策')
  expect(await app.at('page-module/agreement-detail/agreement-detail')).toEqual({
    title: '隐私政策',
    AgreementName: 'PrivacyAgreement'
  })
})

test('about screen: the agreements have their titles if the introduction cannot be loaded', async () => {
  const app = await openApp('/page-person/about-platform/about-platform', {
    storage: { AppVersionInfo: [] },
    answers: {
      'tarvex.application.version.get': { reply: { Data: { AppVersion: {} } } },
      'quelmora.introduction.get': { reply: { ErrMsg: '服务异常' } }
    }
  })
  await app.see('用户协议')
})
