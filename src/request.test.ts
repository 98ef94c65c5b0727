import { expect, test } from 'vitest'
import type { Override } from '../service/host/world'
import { openApp, type App } from '../test/app'
import { signIn } from '../test/sms'

const screen = '/page-person/about-platform/about-platform'

/** Sends a request from the running app. Returns how the call ends and the toast's text. */
const ask = (app: App, action: string, fields: object = {}) =>
  app.page.evaluate(`
  Promise.all([import('/src/request.ts'), import('/src/platform/dialogs.ts')]).then(async ([{ post }, { dialogs }]) => {
    dialogs.toast = null
    const end = await post('share/v1/test', ${JSON.stringify({ Action: action, ...fields })}).then(() => 'completes', error => error.name)
    // Also notices a toast that appears after the call has ended.
    await new Promise(resolve => setTimeout(resolve, 20))
    return [end, dialogs.toast?.text ?? '']
  })`)

const failed = (fields: object = {}): Override => ({ reply: { ErrMsg: '不行', ...fields } })
const rules: [action: string, answer: Override, end: string, told: string][] = [
  ['tarvex.success', { reply: { Data: 1 } }, 'completes', ''],
  ['tarvex.refused', failed(), 'RefusedError', '不行'],
  ['tarvex.trial.settlement.get', failed(), 'RefusedError', ''],
  ['tarvex.invoice.next.query', failed(), 'completes', ''],
  ['tarvex.warned', failed({ Status: 'Success', ErrCode: 20001 }), 'completes', '不行'],
  ['tarvex.balance.charge.submit', failed({ Status: 'Success', ErrCode: 20001 }), 'completes', ''],
  ['tarvex.collect.task.accept', failed({ ErrCode: 20001 }), 'completes', ''],
  ['tarvex.consult.message.hear', failed({ Reason: 'SystemVersion_Is_Null' }), 'completes', '不行'],
  ['tarvex.guest', failed({ ErrCode: 0, Reason: 'MemberID_Is_Null' }), 'RefusedError', '不行'],
  ['tarvex.empty', { fault: 'empty' }, 'TransportError', '未连接到服务器'],
  ['tarvex.down', { fault: 502 }, 'TransportError', '未连接到服务器'],
  ['tarvex.cut', { fault: 'broken' }, 'TransportError', '未连接到服务器']
]

test('request: result and toast for every kind of reply', async () => {
  const app = await openApp(screen, {
    as: 'farmer',
    answers: Object.fromEntries(rules.map(([action, answer]) => [action, answer]))
  })
  const ends = []
  for (const [action] of rules) ends.push([action, ...((await ask(app, action)) as string[])])
  expect(ends).toEqual(rules.map(([action, , end, told]) => [action, end, told]))
  await app.at(screen.slice(1))
})

test('request: background requests show no toast about the network', async () => {
  const app = await openApp(screen, { as: 'farmer', answers: { 'tarvex.client.bind': { fault: 502 } } })
  await app.sent('tarvex.client.bind')
  await app.page.waitForTimeout(300)
  expect(await app.page.getByText('未连接到服务器').count()).toBe(0)

  // The app returns to the foreground while a mask is shown, as after a wallet payment.
  const info = 'tarvex.index.basicinfo.get'
  await app.answer(info, { fault: 'broken' })
  const before = (await app.received(info)).length
  await app.call('/src/platform/dialogs.ts', 'showLoading', '支付中')
  await app.page.evaluate("document.dispatchEvent(new Event('visibilitychange'))")
  await app.sent(info, before + 2)
  await app.page.waitForTimeout(300)
  expect(await app.page.getByText('未连接到服务器').count()).toBe(0)
})

test('request: MemberID is the signed-in member unless the caller names another', async () => {
  const app = await openApp(screen, { as: 'farmer', answers: { 'tarvex.who': { reply: {} } } })
  for (const MemberID of [0, '', 1002]) await ask(app, 'tarvex.who', { MemberID })
  expect((await app.received('tarvex.who')).map(({ params }) => params.MemberID)).toEqual([1001, 1001, 1002])
  expect((await app.received('tarvex.who'))[0]!.params).toMatchObject({
    DeviceType: 'android',
    BusinessID: 1,
    SystemID: 3,
    Sign: expect.stringMatching(/^[0-9A-F]{32}$/)
  })
})

test('request: a repeatable action is sent again after a network error, but not after a timeout', async () => {
  const action = 'tarvex.myteacher.list.get'
  const app = await openApp(screen, { as: 'farmer', answers: { [action]: { delay: 3000 } } })
  const asked = app.call('/src/api/member/follow.ts', 'getFollowedTeachers', { timeout: 500 })
  await expect(asked).rejects.toThrow('timeout')
  expect(await app.received(action)).toHaveLength(1)

  await app.answer(action, { fault: 'broken', times: 1 })
  await app.call('/src/api/member/follow.ts', 'getFollowedTeachers')
  expect(await app.received(action)).toHaveLength(3)
})

test('request: creating an order shows a mask, which disappears even if there is no reply', async () => {
  const app = await openApp(screen, { as: 'farmer', answers: { 'tarvex.ordercreate.goods.add': { delay: 'held' } } })
  void ask(app, 'tarvex.ordercreate.goods.add').catch(() => {})
  await app.see('正在生成订单...')
  await app.gone('正在生成订单...')
})

test('request: several refusals of an expired session open sign-in once, which leads back to the same screen', async () => {
  const refused = { reply: { Reason: 'Member_Is_Null' } }
  const app = await openApp(screen, {
    as: 'farmer',
    answers: { 'tarvex.soon': refused, 'tarvex.late': { ...refused, delay: 900 } }
  })
  const query = { keyword: '100%&a=b 番茄%20', parameter: '{"ShareType":"a&b=c"}' }
  await app.call('/src/platform/pages.ts', 'open', '/page-share/search/search', query)
  expect(await app.at('page-share/search/search')).toEqual(query)

  const asked = Promise.all(['tarvex.soon', 'tarvex.soon', 'tarvex.late'].map(action => ask(app, action)))
  await app.at('page-person/login/login-accredit/login-accredit')
  const screenThere = await app.screen.elementHandle()
  await asked
  await app.page.waitForTimeout(500)
  // The later refusals must not open it again.
  expect(await screenThere!.isVisible()).toBe(true)
  expect(await app.state()).toMatchObject({ MemberID: 0, TeacherInfo: {}, ImUser: null })

  await app.tap('验证码登录')
  await signIn(app, '13800000001')
  expect(await app.at('page-share/search/search')).toEqual({ ...query, isLoginPageJump: '1' })
})

test('request: a query cannot replace the action, and missing data becomes an empty list', async () => {
  const app = await openApp(screen, {
    as: 'farmer',
    answers: { 'tarvex.myteacher.list.get': { reply: { Data: null } } }
  })
  const reply = await app.call<{ Data: unknown }>('/src/api/member/follow.ts', 'getFollowedTeachers', {
    Action: 'tarvex.account.delete',
    PageID: 1,
    PageSize: 10
  })
  expect(reply.Data).toEqual([])
  expect(await app.sent('tarvex.myteacher.list.get')).toMatchObject({ PageID: 1 })
  expect(await app.received('tarvex.account.delete')).toEqual([])

  await app.answer('tarvex.myteacher.list.get', { reply: { Data: { List: [{}, { TeacherID: '1' }], Count: 2 } } })
  const { Data } = await app.call<{ Data: unknown }>('/src/api/member/follow.ts', 'getFollowedTeachers')
  expect(Data).toEqual({ List: [{ TeacherID: 1 }], Count: 2 })
})

test('request: a refused consultation opens the home tab', async () => {
  const app = await openApp(screen, {
    as: 'farmer',
    answers: { 'tarvex.consult': { reply: { Reason: 'Consult_Permission_Error' } } }
  })
  expect(await ask(app, 'tarvex.consult')).toEqual(['RefusedError', ''])
  await app.at('pages/index/index')
})
