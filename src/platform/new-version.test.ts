import { expect, test } from 'vitest'
import { openApp, url, type App } from '../../test/app'
import { colourOf, pickPictures } from '../../test/pictures'

/** Simulates an update on the server: the files of the open version are missing until the page is reloaded. */
async function replaceVersion({ page }: App, { isEarly = false } = {}): Promise<void> {
  // Wait until the app has loaded its screens in advance.
  if (!isEarly) {
    // The app loads this part of the home tab after the dialogs.
    await page.waitForFunction(() =>
      performance.getEntriesByType('resource').some(({ name }) => /TeacherDesk-.*js/.test(name))
    )
    await page.waitForLoadState('networkidle')
  }
  let isGone = true
  await page.context().route(/\/(assets\/.*)?$/, async route => {
    const request = route.request()
    if (request.isNavigationRequest()) isGone = false
    if (!isGone) await route.continue()
    else if (request.url().includes('/assets/')) await route.fulfill({ status: 404 })
    else
      await route.fulfill({ contentType: 'text/html', body: '<script type="module" src="/assets/newer.js"></script>' })
  })
}

test('new version: a filled-in form can still be sent, and the next screen restarts the app', async () => {
  const app = await openApp('/page-person/suggestion/suggestion', { as: 'farmer' })
  await replaceVersion(app)
  await app.screen.getByPlaceholder('请留下您的宝贵意见~').fill('多上些果树课程')
  await pickPictures(app, [7])
  await app.tap('提交')
  await app.see('感谢您的反馈')
  expect(await app.at('page-person/success-tips/success-tips')).toEqual({ pageType: 'suggestion' })
  const { pic } = await app.sent('tarvex.upload.batchimgbase64')
  expect((pic as string[]).map(colourOf)).toEqual([7])
  expect(await app.received('tarvex.suggestion.submit')).toHaveLength(1)
})

test('new version: a screen that lacks a component offers the restart and stays if the user declines', async () => {
  const app = await openApp('/page-exchange/seek/seek', { as: 'farmer' })
  await replaceVersion(app)
  await app.screen.getByLabel('发起咨询').click()
  await app.tap('稍后进行')
  await app.see('咨询中')
  await app.page.reload()
  await app.screen.getByLabel('发起咨询').click()
  await app.see('选择作物')
})

test('new version: the app restarts without asking if the dialogs cannot be loaded either', async () => {
  const app = await openApp('/page-exchange/seek/seek', { as: 'farmer' })
  await app.screen.getByLabel('发起咨询').waitFor()
  await replaceVersion(app, { isEarly: true })
  const isNew = app.page.waitForEvent('load')
  await app.screen.getByLabel('发起咨询').click()
  await isNew
  await app.screen.getByLabel('发起咨询').click()
  await app.see('选择作物')
})

test('new version: leaving a form restarts the app if the question about unsaved input cannot be shown', async () => {
  const app = await openApp('/page-person/suggestion/suggestion', { as: 'farmer' })
  const text = app.screen.getByPlaceholder('请留下您的宝贵意见~')
  await text.waitFor()
  await replaceVersion(app, { isEarly: true })
  await text.fill('多上些果树课程')
  const isNew = app.page.waitForEvent('load')
  await app.page.goBack()
  await isNew
  expect(await text.inputValue()).toBe('')
})

test('new version: the app restarts only once if that does not help', async () => {
  const app = await openApp('/page-person/follow/follow', { as: 'farmer' })
  const starts: string[] = []
  await app.page.context().route(/\/(assets\/suggestion-.*)?$/, async route => {
    const request = route.request()
    if (request.isNavigationRequest()) starts.push(request.url())
    if (request.isNavigationRequest()) await route.continue()
    else await route.fulfill({ body: '<script type="module" src="/assets/newer.js"></script>' })
  })
  await app.page.evaluate(() => {
    location.hash = '/page-person/suggestion/suggestion'
  })
  await app.see('页面加载失败')
  expect(starts).toHaveLength(1)
})

test('new version: a restart loads the new page even if WeChat has added a query to the address', async () => {
  const { page, see } = await openApp('/page-person/follow/follow', { as: 'farmer' })
  const address = `${url}?from=singlemessage`
  await page.goto(`${address}#/page-person/follow/follow`)
  await see('关注')
  // The browser's cache has an entry for each address with its query.
  let isCached = true
  await page.context().route(/\/(\?.*)?$|assets\/suggestion-/, async route => {
    const request = route.request()
    if (request.isNavigationRequest()) return route.continue()
    if (request.url().includes('/assets/')) return isCached ? route.fulfill({ status: 404 }) : route.continue()
    if (request.url() === address) isCached = false
    await route.fulfill({ body: '<script type="module" src="/assets/newer.js"></script>' })
  })
  await page.evaluate(() => {
    location.hash = '/page-person/suggestion/suggestion'
  })
  await see('投诉建议')
})

test('new version: the app asks before a restart loses input on the screen below', async () => {
  const app = await openApp(
    '/page-sales/apply-goods/apply-goods?WorkOrderTypeID=3&CoreOrderID=26120816&OrderGoodsID=261208161',
    { as: 'farmer' }
  )
  await app.tap('确定')
  const text = app.screen.locator('textarea')
  await text.fill('喷头漏水')
  await replaceVersion(app)
  await app.tap(/三元朱村/)
  await app.see(/没有保存的内容需要重新填写/)
  await app.tap('稍后进行')
  await app.tap('返回')
  expect(await text.inputValue()).toBe('喷头漏水')
  await app.tap(/三元朱村/)
  await app.tap('立即更新')
  await app.see('新增收货地址')
})
