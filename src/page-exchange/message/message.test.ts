import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const path = '/page-exchange/message/message'
const row = (app: App, name: string) => app.screen.locator('.conversation').filter({ hasText: name })
const newTabs = (app: App) =>
  app.screen
    .getByRole('tab')
    .filter({ has: app.page.getByLabel('有新内容') })
    .allInnerTexts()

test('notices: each kind opens its list and is then no longer unread', async () => {
  const app = await openApp(path, { as: 'farmer' })
  await app.see('平台通知')
  expect(await newTabs(app)).toEqual(['内容通知', '服务通知'])
  const links: [name: string, route: string, query: Record<string, string>][] = [
    ['点赞', 'page-person/my-group/my-group', { pageType: 'likes', id: '' }],
    ['收藏', 'page-person/my-group/my-group', { pageType: 'collect', id: '' }],
    ['评论', 'page-exchange/comment/comment', { pageType: 'comment', id: '' }],
    ['新增粉丝', 'page-person/my-group/my-group', { pageType: 'fans', id: '' }],
    ['平台公告', 'page-exchange/notice-list/notice-list', { pageType: 'notice', id: '' }],
    ['优惠通知', 'page-exchange/notice-list/notice-list', { pageType: 'service', id: '3' }]
  ]
  for (const [name, route, query] of links) {
    await row(app, name).first().click()
    expect(await app.at(route)).toEqual(query)
    await app.gone('加载中')
    await app.screen.locator('li, article').first().waitFor()
    await app.page.goBack()
    await app.at(path.slice(1))
    await expect.poll(() => row(app, name).first().locator('.count-badge').count()).toBe(0)
  }
  expect(await newTabs(app)).toEqual(['服务通知'])
  expect(await row(app, '物流通知').locator('.count-badge').innerText()).toBe('1')
})

test('notices: a tab scrolls to its section, and scrolling selects the tab', async () => {
  const app = await openApp(path, { as: 'farmer' })
  const selectedTab = () => app.screen.getByRole('tab', { selected: true }).innerText()
  const scrollTo = (top: number) => app.screen.evaluate((screen, to) => screen.scrollTo(0, to), top)
  await app.screen.getByRole('tab', { name: '服务通知' }).click()
  await expect.poll(() => app.screen.evaluate(screen => screen.scrollTop)).toBeGreaterThan(50)
  expect(await selectedTab()).toBe('服务通知')
  await app.page.waitForTimeout(700)
  for (const [top, name] of [
    [24, '内容通知'],
    [25, '服务通知'],
    [0, '内容通知']
  ] as const) {
    await scrollTo(top)
    await expect.poll(selectedTab).toBe(name)
  }
})

test('notices: service notices are shown without content notices; "暂无通知" only if both are missing', async () => {
  const none = { reply: { Data: {} } }
  const kind = {
    TemplateCategoryID: '6',
    CategoryName: '其他通知',
    IconPath: '',
    Notice: { Count: '150', Content: '请查收' },
    AddDate: '今天'
  }
  const app = await openApp(path, {
    as: 'farmer',
    answers: { 'tarvex.notice.list.get': { reply: { Data: { TemplateCategory: [kind] } } } }
  })
  await app.see('99+')
  expect(await newTabs(app)).toEqual(['服务通知'])
  await app.tap('其他通知')
  await app.answer('tarvex.notice.list.get', none)
  await app.open('/page-exchange/info-set/info-set')
  await app.page.goBack()
  await app.see('暂无通知')
})

test('notices: a guest is sent to sign-in', async () => {
  const app = await openApp(path)
  await app.at('page-person/login/login-accredit/login-accredit')
  expect(await app.received('tarvex.notice.list.get')).toEqual([])
})
