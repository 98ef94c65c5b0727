import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

test.each([
  [
    'consultation',
    '/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001',
    'share/v1/consult',
    'tarvex.consult.send.text'
  ],
  ['group', '/page-exchange/chat/chat?ChatGroupID=1', 'share/v1/chatgroup', 'tarvex.groupchat.send.text'],
  ['customer service', '/page-exchange/session/session', 'customerservice/v1/consult', 'tarvex.consult.send.text']
])(
  '%s: on a bad network, texts are stored once, and a failed one can be sent again after a restart',
  async (_name, path, endpoint, action) => {
    const app = await openApp(path, { as: 'farmer', messaging: true, storage: { chat_1: 1 } })
    const said = ['下了三天雨', '要打什么药', '叶子背面有白毛']
    const own = async () =>
      (await app.screen.locator('.bubble.text').allTextContents()).filter(text => said.includes(text))
    const write = async (text: string) => {
      await app.screen.getByLabel('消息', { exact: true }).fill(text)
      await app.screen.getByRole('button', { name: '发送', exact: true }).click()
    }
    await app.screen.locator('.bubble').first().waitFor()

    // The message arrives, but its reply is lost.
    let isLost = true
    await app.page.route(`**/${endpoint}`, async route => {
      if (!isLost || !route.request().postData()?.includes(action)) return route.continue()
      isLost = false
      await route.fetch()
      await route.abort()
    })
    await write(said[0]!)
    await app.sent('messaging.message')
    await expect.poll(own).toEqual(said.slice(0, 1))

    await app.answer(action, { fault: 'broken', times: 1 })
    await write(said[2]!)
    await app.see('发送失败')
    await write(said[1]!)
    await expect
      .poll(async () => Object.values(await app.storage<Record<string, object[]>>('unsentTexts')).flat().length)
      .toBe(1)
    await app.page.reload()
    await app.tap('重新发送')
    await app.gone('发送失败')
    await expect.poll(own).toEqual(said)
    await expect.poll(() => app.storage('unsentTexts')).toBeNull()
    await app.page.reload()
    await expect.poll(own).toEqual(said)
  }
)

test.each([
  [
    'consultation',
    '/page-exchange/consult/consult?CategoryID=202&ConsultMemberID=1001',
    'tarvex.consult.detail.get',
    ['consult.ts', 'sendConsultText', { CategoryID: 202, ConsultMemberID: 1001 }]
  ],
  [
    'group',
    '/page-exchange/chat/chat?ChatGroupID=1',
    'tarvex.chatgroup.basicinfo.get',
    ['chatgroup.ts', 'sendGroupText', { ChatGroupID: 1 }]
  ]
] as const)(
  '%s: messages missed during a connection loss are added without scrolling away from older ones',
  async (_name, path, detail, [file, send, place]) => {
    const app = await openApp(path, {
      as: 'farmer',
      messaging: true,
      storage: { chat_1: 1 },
      answers: { [detail]: { fault: 'broken', times: 2 } }
    })
    await app.sent('messaging.presence', 2)
    const list = app.screen.locator('.chat-list')
    const rows = list.locator('li[id]')
    await rows.first().waitFor()
    const write = async (Content: string) => {
      await app.control({ messaging: 'silence' })
      await app.call(`/src/api/chat/${file}`, send, { ...place, Content, QuoteMessageID: '' })
      await app.control({ messaging: 'cut' })
    }
    // At the end of the list, it scrolls to the new message.
    await write('下了三天雨')
    await expect.poll(() => rows.last().innerText()).toContain('下了三天雨')
    await expect.poll(() => list.evaluate(area => area.scrollTop)).toBe(0)

    await list.evaluate(area => area.scrollTo(0, -400))
    await app.page.waitForTimeout(300)
    const read = () => rows.evaluateAll(all => all.find(row => row.getBoundingClientRect().top > 100)!.id)
    const before = await read()
    await write('要打什么药')
    await expect.poll(() => rows.last().innerText()).toContain('要打什么药')
    await app.sent(detail, 4)
    await app.page.waitForTimeout(500)
    expect(await read()).toBe(before)
  }
)

/**
 * Holds back the next reply with a consultation's messages until `arrive` is called. `isAnswered` resolves when the
 * service has sent it.
 */
async function holdMessages(app: App) {
  let arrive = () => {}
  const arrival = new Promise<void>(resolve => {
    arrive = resolve
  })
  let answered = () => {}
  const isAnswered = new Promise<void>(resolve => {
    answered = resolve
  })
  let isNext = true
  await app.page.route('**/share/v1/consult', async route => {
    if (!isNext || !route.request().postData()?.includes('tarvex.consult.messagelist.get')) return route.continue()
    isNext = false
    const response = await route.fetch()
    answered()
    await arrival
    await route.fulfill({ response })
  })
  return { isAnswered, arrive }
}

test('consultation: a message sent while the first page is being loaded appears, even after a connection loss', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer', messaging: true })
  await app.sent('messaging.presence', 2)
  const { isAnswered, arrive } = await holdMessages(app)
  await app.open('/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001')
  await isAnswered
  const said = { CategoryID: 101, ConsultMemberID: 1001, Content: '下了三天雨', QuoteMessageID: '' }
  await app.call('/src/api/chat/consult.ts', 'sendConsultText', said)
  await app.control({ messaging: 'cut' })
  await app.sent('messaging.presence', 4)
  arrive()
  await app.see('下了三天雨')
})

test('consultation: scrolling down from a search hit, a message sent while the last page is being loaded appears', async () => {
  const consultation = '/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001'
  const teacher = await openApp(consultation, { as: 'teacher', messaging: true })
  await teacher.see('番茄叶子发黄，是缺肥还是生病了？')
  const app = await openApp(`${consultation}&AfterMessageID=1&isSearchRecord=1`, {
    as: 'farmer',
    messaging: true,
    world: teacher.world
  })
  await app.see('番茄叶子发黄，是缺肥还是生病了？')
  await app.sent('messaging.presence', 4)
  const { isAnswered, arrive } = await holdMessages(app)
  await app.finger([200, 600], [200, 300])
  await isAnswered
  await teacher.screen.getByLabel('消息', { exact: true }).fill('先停两天水')
  await teacher.tap('发送')
  await app.sent('messaging.message')
  await app.page.waitForTimeout(300)
  arrive()
  await app.see('先停两天水')
})
