import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('web page: cannot access the app, and can be closed or opened in the browser', async () => {
  const app = await openApp('/page-person/plan/plan')
  await app.page.context().route(/outside/, route =>
    route.fulfill({
      contentType: 'text/html; charset=utf-8',
      body: '<a href="?next"></a><script>document.links[0].text = origin</script>'
    })
  )
  const outside = new URL('/outside', app.page.url()).href
  await app.open(`/page-person/webview/webview?OfficalAccountUrl=${encodeURIComponent(outside)}`)
  await app.see('服务号')

  const browser = app.page.waitForEvent('popup')
  await app.tap('在浏览器中打开')
  expect((await browser).url()).toBe(outside)

  // The origin is null: the page cannot access the app, although it comes from the same server.
  const followed = app.page.waitForEvent('framenavigated')
  await app.page.frameLocator('iframe').getByText('null').click()
  await followed
  await app.screen.getByRole('button', { name: '返回' }).click()
  await app.at('page-person/plan/plan')
})

test('web page: the host is shown for an address from a link, but not for one from the service', async () => {
  const address = 'https://service-account.example/follow'
  const app = await openApp(
    `/page-person/webview/webview?fromPage=identify&OfficalAccountUrl=${encodeURIComponent(address)}`,
    {
      as: 'farmer',
      answers: {
        'tarvex.index.taskinfo.get': {
          reply: { Data: { TaskList: [{ TaskTypeID: 1 }], WeChatAccount: '农技', OfficalAccountUrl: address } }
        }
      }
    }
  )
  await app.page.context().route(address, route => route.fulfill({ contentType: 'text/html', body: 'ok' }))
  await app.see('实人认证')
  await app.see('外部网页：service-account.example')

  await app.screen.getByRole('button', { name: '首页' }).click()
  await app.tap('去关注')
  await app.see('服务号')
  await app.see('在浏览器中打开')
  await app.gone(/外部网页/)
})

test('web page: a page of another server keeps its origin and its storage', async () => {
  const app = await openApp('/page-person/plan/plan')
  await app.page
    .context()
    .route('https://page.example/', route =>
      route.fulfill({ contentType: 'text/html', body: '<script>document.write(origin)</script>' })
    )
  await app.open(`/page-person/webview/webview?OfficalAccountUrl=${encodeURIComponent('https://page.example/')}`)
  await app.page.frameLocator('iframe').getByText('https://page.example').waitFor()
})

test('web page: a javascript address is not run', async () => {
  const app = await openApp(
    `/page-person/webview/webview?fromPage=identify&OfficalAccountUrl=${encodeURIComponent('javascript:parent.document.title="x"')}`
  )
  await app.see('实人认证')
  await app.see('网页地址无效，无法打开')
  expect(await app.screen.locator('iframe').count()).toBe(0)
})
