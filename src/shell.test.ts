import { expect, test } from 'vitest'
import { openApp } from '../test/app'

const screen = '/page-person/about-platform/about-platform'
const login = 'page-person/login/login-accredit/login-accredit'

test('start: registers the phone and loads theme and regions, which stay if a later start is refused', async () => {
  const app = await openApp(screen, { storage: { ClientID: undefined } })
  await app.page.waitForLoadState('networkidle')
  expect((await app.received('tarvex.client.bind'))[0]!.params).toMatchObject({
    ClientID: '',
    PushClientID: '',
    DeviceType: 'android',
    DeviceInfo: { DeviceBrand: 'huawei', OsName: 'android' }
  })
  const dressed = {
    MasterColor: '#147536',
    DeviceType: 'android',
    topSafeHeight: 68,
    GoodsImageProportion: 1,
    longitude: expect.stringMatching(/^\d+\.\d{6}$/)
  }
  expect(await app.state()).toMatchObject(dressed)
  const asked = app.page.waitForRequest(/sharemall/)
  await app.open('/page-mall/search/search')
  const sent = expect.stringMatching(/./)
  expect((await asked).headers()).toMatchObject({ 'x-client-tag': sent, 'x-client-version': sent })
  await app.page.goBack()
  const regions = await app.storage('cityData')
  expect(regions).toContainEqual(expect.objectContaining({ code: 110000 }))

  await app.answer('tarvex.subsystem.config.get', { reply: { ErrMsg: '系统维护中' } })
  await app.page.route('**/citys.json', route => route.fulfill({ json: [] }))
  await app.page.reload()
  await app.see('系统维护中')
  await app.page.waitForLoadState('networkidle')
  expect(await app.received('tarvex.loginway.get')).toHaveLength(2)
  expect(await app.state()).toMatchObject(dressed)
  expect(await app.storage('cityData')).toEqual(regions)
  await app.at(screen.slice(1))
})

test('start: a step that fails for lack of network is repeated', async () => {
  const app = await openApp(screen, {
    storage: { ClientID: undefined },
    answers: { 'tarvex.client.bind': { fault: 'broken' }, 'tarvex.location.ip.get': { reply: { ErrMsg: '定位失败' } } }
  })
  await expect.poll(async () => (await app.state()).MasterColor).toBe('#147536')
  await app.answer('tarvex.client.bind', { reply: { Data: { ClientID: 77 } } })
  await expect.poll(() => app.storage('ClientID')).toBe(77)

  // A reply without `ClientID` keeps the old one.
  await app.answer('tarvex.client.bind', { reply: { Data: {} } })
  await app.call('/src/utils/member/session.ts', 'getClientInfo')
  expect(await app.storage('ClientID')).toBe(77)
})

test('navigation bar: its buttons stay below the status bar if a web view covers the whole screen', async () => {
  const app = await openApp(screen, { phone: 'web' })
  const devtools = await app.page.context().newCDPSession(app.page)
  await devtools.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 59 } })
  const home = app.screen.getByRole('button', { name: '首页' })
  await expect.poll(async () => (await home.boundingBox())!.y).toBeGreaterThanOrEqual(59)
})

test("start: the region list is loaded again if a provider's login page came instead", async () => {
  const app = await openApp(screen)
  await expect.poll(() => app.storage('cityData')).toBeTruthy()
  await app.page.evaluate(() => localStorage.removeItem('cityData'))
  await app.page.route('**/citys.json', route => route.fulfill({ body: '<html>请登录网络</html>' }), { times: 1 })
  await app.page.reload()
  await expect.poll(() => app.storage('cityData')).toBeTruthy()
})

test('start: refused steps do not stop messaging, profile and logo from loading', async () => {
  const refused = [
    'tarvex.client.bind',
    'tarvex.location.ip.get',
    'tarvex.share.systemconfig.get',
    'quelmora.systemversion.theme.get',
    'tarvex.subsystem.config.get',
    'tarvex.promotion.topic.ongoing.list.get'
  ]
  const app = await openApp(screen, {
    as: 'farmer',
    messaging: true,
    answers: Object.fromEntries(refused.map(action => [action, { reply: { ErrMsg: `没有${action}` } }]))
  })
  await app.see(/^没有/)
  await app.sent('messaging.auth')
  for (const action of ['tarvex.profile.detail.get', 'quelmora.minilogo.get', 'tarvex.loginway.get'])
    await app.sent(action)
})

test("start: messaging connects once the messaging server's address is known", async () => {
  const app = await openApp(screen, {
    as: 'farmer',
    messaging: true,
    storage: { NetworkConnected: true },
    answers: { 'quelmora.system.config.get': { reply: { ErrMsg: '系统维护中' }, times: 1 } }
  })
  await app.sent('quelmora.minilogo.get')
  await app.page.waitForLoadState('networkidle')
  expect(await app.received('messaging.auth')).toEqual([])
  await app.page.evaluate("dispatchEvent(new Event('online'))")
  await app.sent('messaging.auth')
  expect(await app.state()).toMatchObject({ MasterColor: '#147536' })
})

test('start: a guest gets no rights from data of the last member', async () => {
  const reply = {
    Data: { TeacherInfo: { TeacherID: 51 }, ServiceRoleIDList: [1], CollectorRolePrivilege: { IsShowCollectorTask: 1 } }
  }
  const app = await openApp(screen, { answers: { 'tarvex.index.basicinfo.get': { reply } } })
  await expect.poll(async () => (await app.state()).Membership).toBe(0)
  expect(await app.state()).toMatchObject({ CollectorRolePrivilege: {} })
  expect((await app.state()).TeacherInfo ?? {}).toEqual({})
})

test('start: a teacher who is signed out by the service stays a guest, whatever late replies contain', async () => {
  const app = await openApp(screen, { as: 'teacher', storage: { endTimeStamp: 1, redeemSwitch: 1 } })
  await app.page.waitForLoadState('networkidle')
  const reply = {
    Data: {
      MemberStatusID: 1,
      IsOutLogin: 1,
      OutLoginHint: '您的账号在别处登录',
      TeacherInfo: { TeacherID: 51 },
      ServiceRoleIDList: [1]
    }
  }
  await app.answer('tarvex.index.basicinfo.get', { reply, delay: 300 })
  await app.answer('tarvex.teacher.unreadcount.get', { reply: { Data: { WaitCount: 4 } }, delay: 900 })
  await app.page.evaluate(
    "import('/src/utils/chat/unread.ts').then(({ $getNotReadCount }) => { void $getNotReadCount() })"
  )
  // Two requests at the same time: the later reply must not restore the teacher's role.
  await app.page.evaluate("import('/src/launch.ts').then(({ onForeground }) => { onForeground(); onForeground() })")
  await app.see('您的账号在别处登录')
  await app.tap('确定')
  await app.at(login)
  await app.page.waitForLoadState('networkidle')
  expect(await app.state()).toMatchObject({
    MemberID: 0,
    Membership: 0,
    TeacherInfo: {},
    ImUser: null,
    NotificationCount: 0
  })
  expect(await app.page.getByRole('dialog').count()).toBe(0)
  expect([await app.storage('endTimeStamp'), await app.storage('redeemSwitch')]).toEqual([null, null])
  expect(await app.sent('tarvex.client.unbind')).toMatchObject({ MemberID: 2001 })
})

test.each([
  ['a message', { IsOutLogin: 1, OutLoginHint: '', PagePath: '/pages/my/my' }, '请重新登录'],
  ['a message with its own text', { IsOutLogin: 1, OutLoginHint: '密码已修改' }, '密码已修改']
])('push: %s signs out', async (_case, detail, hint) => {
  const app = await openApp(screen, { as: 'farmer' })
  await app.sent('tarvex.client.bind', 2)
  await app.page.evaluate(payload => dispatchEvent(new CustomEvent('push', { detail: payload })), detail)
  await app.see(hint)
  await app.at(login)
  expect((await app.state()).MemberID).toBe(0)
})

test('start: a closed account is signed out without a message', async () => {
  const app = await openApp(screen, {
    as: 'farmer',
    answers: { 'tarvex.index.basicinfo.get': { reply: { Data: { MemberStatusID: 2, IsOutLogin: 0 } } } }
  })
  await app.at(login)
  expect(await app.page.getByText('请重新登录').count()).toBe(0)
})

test("shared link: its sender becomes the inviter, except for the member's own link", async () => {
  for (const [sharer, inviter] of [
    [1002, 1002],
    [1001, undefined]
  ]) {
    const app = await openApp(`${screen}?MemberID=${sharer}`, { as: 'farmer' })
    await app.sent('tarvex.index.basicinfo.get')
    expect((await app.state()).InviterMemberID).toBe(inviter)
  }
})

test('shared link in the running app: its sender becomes the inviter, also for items that are opened later', async () => {
  const app = await openApp('/pages/index/index')
  await app.page.evaluate(`location.hash = '${screen}?MemberID=1002'`)
  await app.at(screen.slice(1))
  await app.open('/page-module/product-detail/product-detail?GoodsID=52801')
  await app.see('加入购物车')
  expect(await app.state()).toMatchObject({ InviterMemberID: 1002 })
  // A link to an item replaces the inviter.
  await app.open('/page-module/product-detail/product-detail?GoodsID=52801&InviterMemberID=1003')
  await expect.poll(() => app.state()).toMatchObject({ InviterMemberID: 1003 })
})

test('two browser tabs: signing in or out in one applies to the other, which keeps its screen', async () => {
  const app = await openApp(screen, { as: 'farmer' })
  const asWhom = async () => (await app.received('tarvex.index.basicinfo.get')).at(-1)?.params.MemberID
  await expect.poll(asWhom).toBe(1001)
  const other = await app.page.context().newPage()
  await other.goto(app.page.url().replace(/#.*/, '#/page-person/setting/setting'))
  await other.getByText('退出登录').click()
  await other.getByRole('button', { name: '确定' }).click()
  await expect.poll(asWhom).toBe('')
  await app.at(screen.slice(1))
  await app.page.waitForLoadState('networkidle')

  // A suspended tab misses the event, and learns of the other member when the service refuses its request.
  await app.page.evaluate("addEventListener('storage', event => event.stopImmediatePropagation(), true)")
  await other.evaluate("import('/src/store.ts').then(({ setState }) => setState('MemberID', 1002))")
  await expect.poll(() => app.state()).toMatchObject({ MemberID: 1002 })
  await app.call('/src/utils/member/session.ts', 'gotoLogin')
  await expect.poll(asWhom).toBe(1002)
  await app.at(screen.slice(1))
})

test('routes: every route has a screen', async () => {
  const app = await openApp(screen)
  const missing = await app.page.evaluate(`import('/src/routes.ts').then(async ({ routes, pageTable }) => {
    const screens = await Promise.all(routes.map(route => pageTable.fetch(route).catch(() => {})))
    return routes.filter((route, place) => !screens[place])
  })`)
  expect(missing).toEqual([])
})

test.each([
  ['restarts when the network comes, if it was never registered', { ClientID: '' }, true],
  ['keeps typed text when the network returns, if it was registered before', {}, false]
])('start on an iPhone: it %s', async (_what, storage, isAnew) => {
  const app = await openApp('/page-person/suggestion/suggestion', {
    phone: 'ios',
    storage,
    answers: { 'tarvex.client.bind': { fault: 'broken' } }
  })
  const text = app.screen.getByPlaceholder('请留下您的宝贵意见~')
  await text.fill('多上些果树课程')
  await app.page.evaluate("dispatchEvent(new Event('online'))")
  await expect.poll(() => app.storage('NetworkConnected')).toBe(true)
  await app.page.waitForTimeout(500)
  expect(await text.inputValue()).toBe(isAnew ? '' : '多上些果树课程')
})
