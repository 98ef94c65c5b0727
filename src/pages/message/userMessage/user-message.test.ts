import { expect, test } from 'vitest'
import { openApp, type App, type AppOptions } from '../../../../test/app'

const path = '/pages/message/userMessage/userMessage'
const list = 'tarvex.message.list.get'
const badge = (app: App) => app.screen.getByRole('button', { name: '消息' }).locator('.count-badge')
const rows = (app: App) => app.screen.locator('.conversation .head b').allTextContents()
const group = (ChatGroupID: number) => ({
  MessageTypeID: 2,
  Title: `${ChatGroupID}号群`,
  IconPath: 'crop/corn.png',
  ShowLastTime: '10:24',
  UnreadCount: '',
  OtherParam: { ChatGroupID }
})
const groups = (...ids: number[]) => ({ reply: { Data: { List: ids.map(group) } } })
const numbers = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, index) => from + index)

/** Opens the tab with a clock that the test controls. */
async function openTab(options: AppOptions): Promise<App> {
  const app = await openApp('/page-person/plan/plan', options)
  await app.page.clock.install()
  await app.call('/src/platform/pages.ts', 'switchTab', path)
  return app
}
const poll = (app: App) => app.page.clock.fastForward(3000)

test('messages: each entry opens its screen and is then no longer unread', async () => {
  const app = await openApp(path, { as: 'farmer' })
  await app.see('[有人@我]李春梅: 陈老师，叶子背面有白毛是什么病？')
  await app.see("周教授: [语音]12 ''")
  await expect.poll(() => badge(app).innerText()).toBe('12')
  const links: [tap: string, route: string, query: Record<string, string>][] = [
    ['葡萄咨询', 'page-exchange/consult/consult', { ConsultID: '7006', CategoryID: '202', ConsultMemberID: '1001' }],
    ['寿光番茄交流群', 'page-exchange/chat/chat', { ChatGroupID: '1' }],
    ['物流通知', 'page-exchange/notice-list/notice-list', { id: '2', pageType: 'service' }],
    ['在线客服', 'page-exchange/session/session', {}],
    ['天气预警', 'page-share/early-warning/early-warning', {}],
    ['去审核', 'page-exchange/approval/approval', {}],
    ['加入更多交流群', 'page-exchange/group-list/group-list', {}]
  ]
  for (const [name, route, query] of links) {
    await app.tap(name)
    expect(await app.at(route)).toEqual(query)
    if (route.endsWith('/consult')) await app.sent('tarvex.consult.message.read')
    if (route.endsWith('/notice-list')) await app.sent('tarvex.templatedetail.list.get')
    if (route.endsWith('/chat')) {
      await app.tap('我知道了')
      await app.sent('tarvex.chatgroup.message.read')
    }
    await app.page.goBack()
    await app.at(path.slice(1))
  }
  await expect.poll(() => badge(app).innerText()).toBe('4')
  await app.gone('[有人@我]')
  await app.tap('西瓜高产交流群')
  await app.see('交流群待审核')
  await app.tap('关注的人')
  await app.at('pages/share/share')
  await expect.poll(() => app.screen.getByRole('tab', { selected: true }).innerText()).toBe('关注')
})

test('messages: filtered by kind and text; polls use the same filter and stop behind another screen', async () => {
  const app = await openTab({ as: 'farmer' })
  await app.see('番茄咨询')
  await app.screen.getByLabel('分类').click()
  await app.screen.getByRole('dialog').getByText('交流群').click()
  await expect.poll(() => rows(app)).toEqual(['寿光番茄交流群（286）', '西瓜高产交流群（67）'])
  // The filter stays until the app restarts, so the button has to name it.
  expect(await app.screen.getByLabel('分类').innerText()).toBe('交流群')
  await app.screen.getByRole('textbox').fill('番茄')
  await app.page.keyboard.press('Enter')
  await expect.poll(() => rows(app)).toEqual(['寿光番茄交流群（286）'])
  expect(await badge(app).innerText()).toBe('5')
  const count = (await app.received(list)).length
  await poll(app)
  expect(await app.sent(list, count + 1)).toMatchObject({ MessageTypeID: 2, Keywords: '番茄' })
  await app.screen.getByLabel('清空').click()
  await app.see('西瓜高产交流群')

  await app.tap('寿光番茄交流群')
  await app.at('page-exchange/chat/chat')
  const before = (await app.received(list)).length
  await poll(app)
  await app.page.waitForTimeout(200)
  expect(await app.received(list)).toHaveLength(before)
})

test('messages: an empty list leads to the crops to follow; a refused consultation can be started again', async () => {
  const app = await openApp(path, { as: 'newcomer', messaging: true })
  await app.tap('去关注作物')
  await app.at('page-person/follow-crop/follow-crop')
  await app.tap('番茄')
  await app.tap('保存')
  await app.see('寿光番茄交流群')
  await app.screen.getByLabel('发起').click()
  await app.tap('一对一咨询')
  await app.tap('葡萄')
  await app.answer('tarvex.consult.getorcreate', { reply: { ErrMsg: '咨询人数已满' }, times: 1 })
  await app.tap('确定')
  await app.see('咨询人数已满')
  await app.tap('确定')
  const { ConsultID, ...query } = await app.at('page-exchange/consult/consult')
  expect([Number(ConsultID) > 0, query]).toEqual([true, { CategoryID: '202', ConsultMemberID: '1003' }])
  await app.page.goBack()
  await app.see('葡萄咨询')
  expect(await app.page.getByText('选择作物').count()).toBe(0)
})

test('messages: two consultations about the same crop are both shown, also after the order has changed', async () => {
  const consult = (ConsultID: number) => ({
    ...group(0),
    MessageTypeID: 1,
    Title: '番茄咨询',
    OtherParam: undefined,
    CategoryID: 101,
    MessageData: { ConsultID }
  })
  const listed = (...List: object[]) => ({ reply: { Data: { List } } })
  const app = await openTab({ as: 'farmer', answers: { [list]: listed(consult(2), consult(1), group(1)) } })
  await app.see('1号群')
  await app.answer(list, listed(group(1), consult(2), consult(1)))
  await poll(app)
  await expect.poll(() => rows(app)).toEqual(['1号群', '番茄咨询', '番茄咨询'])
})

test('messages: a poll waits for a slow reply, and does not move the list under a finger', async () => {
  const app = await openTab({
    as: 'farmer',
    answers: { [list]: { ...groups(...numbers(1, 20)), delay: 'held', times: 1 } }
  })
  await app.sent(list)
  await app.answer(list, groups(...numbers(1, 20)))
  await poll(app)
  expect(await app.received(list)).toHaveLength(1)
  await app.release(list)
  await app.see('20号群')
  const first = app.screen.locator('.conversation').first()
  await first.hover()
  await app.page.mouse.down()
  await app.answer(list, groups(15, ...numbers(1, 14)))
  const count = (await app.received(list)).length
  await poll(app)
  await app.sent(list, count + 1)
  await app.page.waitForTimeout(200)
  await app.page.mouse.up()
  expect(await app.at('page-exchange/chat/chat')).toEqual({ ChatGroupID: '1' })
  await app.page.goBack()
  await expect.poll(async () => (await rows(app))[0]).toBe('15号群')
})

test('messages: a failed poll keeps the list and shows no error', async () => {
  const app = await openTab({ as: 'farmer' })
  await app.see('番茄咨询')
  await app.answer(list, { fault: 'broken', times: 2 })
  await poll(app)
  await app.sent(list, 3)
  await app.page.waitForTimeout(200)
  await app.see('番茄咨询')
  expect(await app.page.getByRole('alert').count()).toBe(0)
  await poll(app)
  await app.sent(list, 3)
})

test('messages: a drawer that could not be loaded opens when the network returns', async () => {
  const app = await openApp(path, { as: 'farmer' })
  await app.see('番茄咨询')
  await app.page.context().setOffline(true)
  await app.screen.getByLabel('分类').click()
  await app.see('未连接到服务器')
  await app.page.context().setOffline(false)
  await app.screen.getByRole('dialog').getByText('交流群').click()
  await app.gone('番茄咨询')
})
