import { expect, test } from 'vitest'
import { openApp, openFixture, type App } from '../../../test/app'
import type { ChatMessage } from '../../api/chat/message'

const fixture = '/src/utils/chat/im-receiver.fixture.vue'
const room = 'group1@conference.im.local'
const text = (body: string, fields: Partial<ChatMessage> = {}): Partial<ChatMessage> => ({
  MessageTypeID: 2,
  MessageBody: { type: 'user', format: 'text', body },
  ...fields
})
/** Waits until the member has joined his rooms. Each connection sends one presence for him and one for each room. */
async function joined(app: App, count = 2): Promise<void> {
  await app.sent('messaging.presence', count)
  expect((await app.received('messaging.presence'))[count - 1]!.params).toMatchObject({
    to: expect.stringContaining(`${room}/`)
  })
}
const pongs = async (app: App) =>
  (await app.received('messaging.iq')).map(({ params }) => params).filter(({ type }) => type === 'result')
const sendMsg = (app: App, record: object, ...target: unknown[]) =>
  app.call('/src/utils/chat/xmpp.ts', 'sendMsg', JSON.stringify(record), ...target)

test('messaging: the open group chat receives messages of others in this group only', async () => {
  const app = await openFixture(fixture, { as: 'farmer', messaging: true, route: 'page-exchange/chat/chat' })
  await joined(app)
  await sendMsg(app, text('自己的', { ChatGroupID: 1, MemberID: 1001 }), 'groupchat', 'group1')
  await app.control({
    message: { from: 'neighbour', room: 'group1', record: text('别的群', { ChatGroupID: 2, MemberID: 1002 }) }
  })
  await app.control({
    message: {
      from: 'neighbour',
      room: 'group1',
      record: text('撤回', {
        ChatGroupID: 1,
        MemberID: 1002,
        approvalState: 2,
        MessageBody: { type: 'system', format: 'text', body: '撤回', action: 'revoke' }
      })
    }
  })
  await app.see(/updataMsgState.*撤回/)
  expect((await app.screen.locator('p').allTextContents()).filter(text => text !== 'catchUp []')).toEqual([
    'getGroupBasicInfo []',
    expect.stringMatching(/^updataSelfInfo/),
    expect.stringMatching(/^updataMsgState/),
    ...Array(4).fill(expect.stringMatching(/: \[/))
  ])
})

test('messaging: special characters in a text arrive unchanged', async () => {
  const app = await openFixture(fixture, { as: 'farmer', messaging: true, route: 'page-exchange/consult/consult' })
  await joined(app)
  const body = '用量<5克 & "兑水"\'15\'升 ]]> &lt; 🍅'
  // Sends it to himself, in the name of his teacher.
  await sendMsg(app, text(body, { CategoryID: 101, ConsultMemberID: 1001, IsNewConsult: 1 }), 'chat', {
    TeacherImUser: 'm2001',
    ConsultMemberImUser: 'm1001',
    isTeacher: 1
  })
  const shown = await app.see(/updataSelfInfo/)
  expect(JSON.parse((await shown.textContent())!.replace('updataSelfInfo ', ''))[0].MessageBody.body).toBe(body)
  await app.see('新咨询')
})

test('messaging: on other screens, each new group message updates the badge once', async () => {
  const app = await openApp('/page-person/follow/follow', {
    as: 'farmer',
    messaging: true,
    answers: { 'tarvex.message.totalunreadcount.get': { reply: { Data: { TotalUnreadCount: 7 } } } }
  })
  await joined(app)
  await app.sent('tarvex.message.totalunreadcount.get')
  for (const ChatGroupMessageID of [21, 21, 20])
    await app.control({ message: { from: 'neighbour', room: 'group1', record: text('早', { ChatGroupMessageID }) } })
  await app.control({ message: { from: 'teacher', to: 'farmer', record: text('您好') } })
  await expect.poll(async () => (await app.state()).NotificationCount).toBe(7)
  expect((await app.state()).LatestNewsId).toBe(21)
  expect(await app.received('tarvex.message.totalunreadcount.get')).toHaveLength(2)
})

test("messaging: the teacher's queue and groups update with each message", async () => {
  const oneWaits = { 'tarvex.teacher.unreadcount.get': { reply: { Data: { WaitCount: 1 } } } }
  const app = await openFixture(fixture, {
    as: 'teacher',
    messaging: true,
    route: 'pages/message/teacherMessage/teacherMessage',
    answers: oneWaits
  })
  await joined(app)
  // The count that the app loads once it is connected. A later reply would replace that of the message.
  await expect.poll(async () => (await app.state()).NotificationCount).toBe(1)
  const SessionDetail = {
    Wait: { ConsultID: 8001, UnreadCount: 2, TimeStrOriginTime: '2026-05-01 08:30:00', TimeStr: '1分' }
  }
  await app.control({
    message: {
      from: 'farmer',
      to: 'teacher',
      record: text('番茄黄叶', { SessionDetail, CategoryID: 101, ConsultMemberID: 1001 } as object)
    }
  })
  await app.see('8001 1分')
  await app.see('updateTimeoutData')
  expect((await app.state()).NotificationCount).toBe(3)

  await app.control({ message: { from: 'farmer', room: 'group1', record: text('早', { ChatGroupMessageID: 901 }) } })
  await app.see('setInitUnreadCount')
  await app.tap('群聊')
  await app.control({
    message: { from: 'farmer', room: 'group1', record: text('早上好', { ChatGroupMessageID: 902 }) }
  })
  await app.see(/InitMessage \["groupchat".*早上好/)
})

test('messaging: the customer service chat receives the record unchanged by the read notice', async () => {
  const app = await openFixture(fixture, { as: 'farmer', messaging: true, route: 'page-exchange/session/session' })
  await joined(app)
  await app.control({
    message: {
      from: 'teacher',
      to: 'farmer',
      record: text('您好', {
        ConsultCustomerID: 1001,
        SystemID: 3,
        MessageActionID: 8,
        ConsultMessageID: 5,
        ConsultID: 6
      })
    }
  })
  await app.see('commentFun [1,5,6]')
  expect(await (await app.see(/updataSelfInfo/)).textContent()).not.toContain('actionType')
})

test('messaging: a lost connection is restored, missed data are loaded, and pings are answered', async () => {
  const app = await openFixture(fixture, { as: 'farmer', messaging: true, route: 'page-exchange/consult/consult' })
  await joined(app)
  await app.control({ messaging: 'cut' })
  await app.answer('tarvex.message.totalunreadcount.get', { reply: { Data: { TotalUnreadCount: 9 } } })
  await joined(app, 4)
  await app.see('catchUp []')
  await expect.poll(async () => (await app.state()).NotificationCount).toBe(9)
  await app.control({ messaging: 'ping' })
  await expect.poll(() => pongs(app)).toMatchObject([{ id: 'ping-1', to: 'im.local' }])
})

test.each([
  ['when the network returns', "dispatchEvent(new Event('online'))", 0],
  ['when the app returns to the foreground', "document.dispatchEvent(new Event('visibilitychange'))", 0],
  ['after a minute without messages', '0', 60000]
])('messaging: a dead connection is noticed %s', async (_when, happens, quiet) => {
  const app = await openApp('/page-person/follow/follow', {
    as: 'farmer',
    messaging: true,
    storage: { NetworkConnected: true }
  })
  await app.page.clock.install()
  await joined(app)
  // Starts the timeouts again, now with the clock of the test.
  await app.control({ messaging: 'ping' })
  await expect.poll(() => pongs(app)).toHaveLength(1)
  await app.control({ messaging: 'silence' })
  await app.page.evaluate(happens)
  if (quiet) await app.page.clock.fastForward(quiet)
  expect(await app.received('messaging.auth')).toHaveLength(1)
  await app.page.clock.fastForward(10000)
  await joined(app, 4)
})

test('messaging: a message sent over a dead connection is sent again, and only once, over the next one', async () => {
  const app = await openApp('/page-person/follow/follow', { as: 'farmer', messaging: true })
  await app.page.clock.install()
  await joined(app)
  await app.control({ messaging: 'silence' })
  const other = await openFixture(fixture, {
    as: 'neighbour',
    messaging: true,
    world: app.world,
    route: 'page-exchange/chat/chat'
  })
  await joined(other, 4)
  await sendMsg(app, text('听得到吗', { ChatGroupID: 1, MemberID: 1001 }), 'groupchat', 'group1')
  await app.page.clock.fastForward(10000)
  await other.see(/updataSelfInfo.*听得到吗/)
  // A confirmed message is not sent again.
  await app.control({ messaging: 'cut' })
  await app.sent('messaging.presence', 8)
  await app.page.waitForTimeout(300)
  expect(await app.received('messaging.message')).toHaveLength(1)
})

test('messaging: signing out closes the connection, and the next member receives only his own messages', async () => {
  const app = await openFixture(fixture, { as: 'farmer', messaging: true, route: 'page-exchange/consult/consult' })
  await joined(app)
  await app.call('/src/utils/member/session.ts', 'signOut')
  for (const messaging of ['ping', 'cut'] as const) await app.control({ messaging })
  await app.page.waitForTimeout(800)
  expect(await pongs(app)).toEqual([])
  expect(await app.received('messaging.auth')).toHaveLength(1)

  await app.call('/src/store.ts', 'setStates', {
    MemberID: 1002,
    ImUser: 'm1002',
    ImPass: 'pass-1002',
    ImDomain: 'im.local',
    ImService: 'conference'
  })
  await app.page.evaluate("import('/src/utils/chat/xmpp.ts').then(({ initWs }) => { initWs(); initWs() })")
  await app.sent('messaging.presence', 3)
  const record = text('您好', { CategoryID: 101, ConsultMemberID: 1001 })
  for (const to of ['farmer', 'neighbour'] as const) await app.control({ message: { from: 'teacher', to, record } })
  await app.see(/updataSelfInfo/)
  expect(await app.screen.getByText('updataSelfInfo').count()).toBe(1)
})

test('messaging: a wrong password is refused', async () => {
  const app = await openApp('/page-person/follow/follow', { as: 'farmer', messaging: true })
  await joined(app)
  await app.call('/src/store.ts', 'setState', 'ImPass', 'wrong')
  await app.call('/src/utils/chat/xmpp.ts', 'initWs')
  await app.sent('messaging.auth', 2)
  await app.page.waitForTimeout(300)
  expect(await app.received('messaging.iq')).toHaveLength(1)
})
