import { expect, test } from 'vitest'
import { openApp, openFixture, type App } from '../../test/app'

const follow = 'page-person/follow/follow'
const groups = 'page-person/my-group/my-group'
const about = 'page-person/about-platform/about-platform'
const go = (app: App, how: string, ...values: unknown[]) => app.call('/src/platform/pages.ts', how, ...values)
const stack = (app: App) =>
  app.page.evaluate("import('/src/platform/pages.ts').then(({ openPages }) => openPages().map(({ route }) => route))")
/** Types an address into the address bar. */
const type = (app: App, path: string) =>
  app.page.evaluate(address => {
    location.hash = address
  }, path)

test('navigation: back, forward, reload and a typed address', async () => {
  const app = await openApp('/page-x/nothing/nothing', { as: 'farmer' })
  await app.at('pages/index/index')
  await app.open(`/${follow}`)
  await app.open(`/${groups}?type=1`)
  await app.page.goBack()
  await app.at(follow)
  await app.page.goForward()
  expect(await app.at(groups)).toEqual({ type: '1' })

  await type(app, `/${about}`)
  await app.at(about)
  expect(await stack(app)).toEqual(['pages/index/index', follow, groups, about])
  await type(app, '/page-x/nothing/nothing')
  await app.at(about)

  await app.page.reload()
  await app.at(about)
  await go(app, 'back')
  expect(await app.at(groups)).toEqual({ type: '1' })
  await app.page.goBack()
  await app.at(follow)

  // From a tab, "back" leaves the app.
  await go(app, 'switchTab', '/pages/my/my')
  await app.at('pages/my/my')
  expect(await app.page.evaluate(() => history.state)).toMatchObject({ depth: 0 })
})

test('navigation: open, redirect, back and relaunch; a tab is never opened on top', async () => {
  const app = await openApp(`/${follow}`, { as: 'farmer' })
  expect(await go(app, 'open', '/pages/my/my')).toBe(false)
  expect(await go(app, 'redirect', '/page-x/nothing/nothing')).toBe(false)
  await go(app, 'open', groups)
  await go(app, 'redirect', about, { from: 'A&B' })
  expect(await app.at(about)).toEqual({ from: 'A&B' })
  expect(await stack(app)).toEqual([follow, about])
  await go(app, 'open', groups)
  await go(app, 'redirect', about, { from: 'A&B' })
  expect(await stack(app)).toEqual([follow, about])
  await go(app, 'open', groups)
  await go(app, 'back', 9)
  await app.at(follow)
  await go(app, 'open', groups)
  await go(app, 'relaunch', '/pages/my/my')
  await app.at('pages/my/my')
  expect(await stack(app)).toEqual(['pages/my/my'])
})

test('navigation: a tab keeps its scroll position', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer' })
  await app.page.waitForLoadState('networkidle')
  await app.screen.evaluate(screen => screen.scrollTo(0, 150))
  await go(app, 'switchTab', '/pages/my/my')
  await app.open(`/${follow}`)
  await go(app, 'switchTab', '/pages/index/index')
  await app.at('pages/index/index')
  expect(await app.screen.evaluate(screen => screen.scrollTop)).toBe(150)
})

test('screen hooks: show, hide and the end of the list; a late `page.back` does not close the next screen', async () => {
  const app = await openFixture('/src/platform/pages.fixture.vue')
  const leave = (rest: number) =>
    app.screen.evaluate((screen, above) => screen.scrollTo(0, screen.scrollHeight - screen.clientHeight - above), rest)
  await leave(140)
  await app.page.waitForTimeout(200)
  expect(await app.page.getByText('第61行').count()).toBe(0)
  await leave(60)
  await app.see('第120行')
  expect(await app.page.getByText('第121行').count()).toBe(0)

  await app.tap('稍后返回')
  await leave(140)
  await app.open(`/${about}`)
  await app.page.waitForTimeout(800)
  await app.at(about)
  await go(app, 'back')
  await app.see('来去来')
  // The covered screen has not reported its end.
  expect(await app.page.getByText('第121行').count()).toBe(0)
  await app.tap('稍后返回')
  await app.at('pages/index/index')
})

test('screen: grey bars are shown until the first reply', async () => {
  const app = await openApp(`/${follow}`, { as: 'farmer', answers: { 'tarvex.myteacher.list.get': { delay: 'held' } } })
  await app.see('关注的老师')
  const bars = app.screen.getByLabel('加载中')
  await bars.waitFor()
  await app.release('tarvex.myteacher.list.get')
  await app.see('陈老师')
  expect(await bars.isVisible()).toBe(false)
})

test('screen: "重新加载" completes it after a network error', async () => {
  const config = 'tarvex.share.systemconfig.get'
  const app = await openApp('/pages/my/my', { as: 'farmer', answers: { [config]: { fault: 'broken' } } })
  await app.see('重新加载')
  await app.answer(config, { delay: 0 })
  await app.tap('重新加载')
  await app.see('积分：326')
  expect(await app.page.getByText('重新加载').count()).toBe(0)
})

test('screen: an error while rendering shows a message, and "重新加载" starts the screen again', async () => {
  const app = await openFixture('/src/platform/pages.fixture.vue')
  await app.tap('画坏')
  await app.see('页面加载失败')
  await app.tap('重新加载')
  await app.see('第60行')
  await app.see('来')
  await app.tap('画坏')
  await app.tap('返回')
  await app.at('pages/index/index')
})

test('screen: without a network it offers the way back, and loads when the network returns', async () => {
  const app = await openApp()
  // Otherwise the code of these tabs would be loaded in advance.
  await app.page.route(/\/pages\/(mall|my)\//, route => route.abort())
  await app.see('去商场学用药')
  await app.page.context().setOffline(true)
  await app.tap('商城')
  await app.see('页面加载失败，请检查网络')
  await app.tap('返回')
  await app.see('去商场学用药')
  await app.tap('我的')
  await app.see('页面加载失败，请检查网络')
  await app.tap('商城')
  await app.page.unrouteAll()
  await app.page.context().setOffline(false)
  await app.see('种子种苗')
  await app.at('pages/mall/mall')
})

test('navigation on the only screen: the back button closes a dialog, and `back` leads to the home tab', async () => {
  const app = await openApp(`/${about}`, { as: 'farmer' })
  const answer = app.call('/src/platform/dialogs.ts', 'showModal', { content: '要更新吗？' })
  await app.see('要更新吗？')
  await app.page.goBack()
  expect(await answer).toBe(false)
  await app.at(about)
  await go(app, 'back')
  await app.at('pages/index/index')
})

test('a dialog closes with its screen, and a mask covers only its own screen', async () => {
  const app = await openApp(`/${about}`, { as: 'farmer' })
  const answer = app.call('/src/platform/dialogs.ts', 'showModal', { content: '要更新吗？' })
  await app.see('要更新吗？')
  await app.call('/src/platform/dialogs.ts', 'showLoading', '请稍候')
  await app.open(`/${follow}`)
  expect(await answer).toBe(false)
  await app.gone('要更新吗？')
  await app.gone('请稍候')
  await app.page.goBack()
  await app.at(about)
  await app.see('请稍候')
})

test.each([
  ['reload', (app: App) => app.page.reload()],
  ['sign-in', (app: App) => app.call('/src/platform/pages.ts', 'renewPages')]
])("after a %s, a picker's choice still reaches the screen below", async (_, renew) => {
  const app = await openApp(`/${about}`, { as: 'farmer' })
  await app.open(`/${follow}`)
  await renew(app)
  await app.at(follow)
  await app.page.evaluate(`import('/src/platform/pages.ts').then(({ tellBelow, back }) => {
    tellBelow(below => { if (below) document.body.dataset.choice = '玉米' })
    back()
  })`)
  await app.at(about)
  await app.page.locator('body[data-choice=玉米]').waitFor({ state: 'attached' })
})

test('browser history: `back` closes one screen, also on a phone that needs a second to go back', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer' })
  for (const route of [about, groups, follow]) await app.open(`/${route}`)
  await app.page.evaluate(() => {
    history.go = steps => setTimeout(() => History.prototype.go.call(history, steps), 1000)
  })
  await go(app, 'back')
  await app.page.waitForTimeout(2500)
  await app.at(groups)
})

test('browser history: entries that the browser refuses are added later', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer' })
  await app.page.clock.install()
  await app.page.evaluate(`{
    const { pushState } = history
    history.pushState = () => { throw new DOMException('too many calls', 'SecurityError') }
    setTimeout(() => { history.pushState = pushState }, 5000)
  }`)
  await app.open(`/${follow}`)
  await app.see('陈老师')
  await app.page.clock.runFor(16000)
  await app.page.waitForURL(`**/#/${follow}`)
  await app.page.goBack()
  await app.at('pages/index/index')
})
