import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const path = '/page-exchange/chat/chat?ChatGroupID=1'
const read = { storage: { chat_1: 1 }, messaging: true }
const write = async (app: App, text: string) => {
  await app.screen.getByLabel('消息', { exact: true }).fill(text)
  await app.tap('发送')
}
/** The row of the newest message with this text. */
const row = (app: App, text: string) =>
  app.screen.locator('li', { has: app.page.locator('.bubble', { hasText: text }) }).last()

test('group chat: an admin can remove messages, mute and block members, with effect on every phone', async () => {
  const admin = await openApp(path, { as: 'farmer', messaging: true })
  await admin.see('欢迎各位农友！')
  await admin.tap('我知道了')
  expect(await admin.storage('chat_1')).toBe(1)
  const neighbour = await openApp(path, { as: 'neighbour', world: admin.world, ...read })
  await neighbour.see('今年价钱比去年强。')
  expect(await neighbour.screen.getByLabel('禁言').count()).toBe(0)
  await neighbour.sent('messaging.presence', 4)

  await write(neighbour, '便宜化肥，要的联系我')
  await write(neighbour, '今晚降温，盖好棉被')
  // A message that the review refuses is only shown to its sender.
  await write(neighbour, '加我微信')
  await neighbour.see('发送失败')
  await admin.see('今晚降温，盖好棉被')
  await row(admin, '便宜化肥').getByLabel('删除消息').click()
  await admin.tap('确定')
  await neighbour.gone('便宜化肥')
  await admin.gone('便宜化肥')
  expect(await admin.page.getByText('加我微信').count()).toBe(0)

  await row(admin, '今晚降温').getByLabel('禁言', { exact: true }).click()
  // The second half of a double tap hits the button while the popup is closing.
  const halfAnHour = (await (await admin.see('30分钟')).elementHandle())!
  await halfAnHour.click()
  await admin.see('禁言成功')
  await halfAnHour.evaluate(button => (button as HTMLElement).click())
  await neighbour.see('李春梅已被禁言，时长：30分钟')
  await expect.poll(() => neighbour.screen.getByPlaceholder('您已被禁言').isDisabled()).toBe(true)
  await neighbour.screen.getByLabel('更多').click()
  await neighbour.tap('聊天记录')
  await neighbour.see('您已被禁言，无法发送消息')
  // Each message of the muted member now has a button to unmute.
  await row(admin, '今晚降温').getByLabel('取消禁言').click()
  await admin.tap('确定')
  await expect.poll(() => neighbour.screen.getByLabel('消息', { exact: true }).isEnabled()).toBe(true)

  // Removing a message only on the admin's phone must not affect the next removal, which is for everybody.
  await write(admin, '说错了')
  await expect.poll(() => admin.storage('unsentTexts')).toBeNull()
  const own = (await row(admin, '说错了').locator('.bubble').boundingBox())!
  await admin.finger([own.x + 10, own.y + 10], undefined, 700)
  await admin.tap('删除')
  await admin.tap('确定')
  await admin.gone('说错了')
  await neighbour.see('说错了')
  await row(admin, '今晚降温').getByLabel('多选删除').click()
  expect(await admin.screen.getByText('保存至相册').count()).toBe(0)
  await row(admin, '今晚降温').click()
  await admin.tap('删除消息')
  await admin.tap('确定')
  await neighbour.gone('今晚降温')

  await row(admin, '叶子背面有白毛').getByLabel('拉黑').click()
  await admin.tap('确定')
  await admin.see('拉黑成功')
  await neighbour.see('您已被管理员拉黑')
  await neighbour.at('page-person/login/login-accredit/login-accredit')
  expect(await neighbour.state()).toMatchObject({ MemberID: 0 })
})

const invitation = '/page-exchange/invite-group/invite-group?ChatGroupID=2&InviterMemberID=1002'

test.each([
  ['new member', false],
  ['member who returns to the group', true]
])('group chat: shows messages sent before the phone has entered the messaging room (%s)', async (_who, hasLeft) => {
  const app = await openApp(invitation, { as: 'newcomer', storage: { chat_2: 1 }, messaging: true })
  await app.sent('messaging.presence')
  await app.sent('tarvex.chatgroup.joined.list.get')
  await app.page.waitForTimeout(500)
  if (hasLeft) {
    await app.call('/src/api/chat/chatgroup.ts', 'applyToJoin', { ChatGroupID: 2 })
    await app.call('/src/utils/chat/xmpp.ts', 'initNoticeUser')
    await app.call('/src/api/chat/chatgroup.ts', 'exitGroup', { ChatGroupID: 2 })
    await app.page.waitForTimeout(1000)
  }
  await app.answer('tarvex.chatgroup.joined.list.get', { delay: 'held', times: 1 })
  await app.tap('申请加入')
  await app.sent('tarvex.chatgroup.messagelist.get')
  await app.page.waitForTimeout(500)
  const teacher = await openApp(path.replace('1', '2'), {
    as: 'teacher',
    world: app.world,
    storage: { chat_2: 1 },
    messaging: true
  })
  await write(teacher, '欢迎新来的')
  await expect.poll(() => teacher.storage('unsentTexts')).toBeNull()
  await app.release('tarvex.chatgroup.joined.list.get')
  await app.see('欢迎新来的')
})

test('group chat: the first message of a new member stays if the reply has a time without seconds', async () => {
  const app = await openApp(invitation, { as: 'newcomer', storage: { chat_2: 1 } })
  await app.page.route('**/service/**', async route => {
    if (!route.request().postData()?.includes('groupchat.send.text')) return route.continue()
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace(/("AddTime":"[^"]{16}):\d\d/g, '$1') })
  })
  await app.tap('申请加入')
  await app.at('page-exchange/chat/chat')
  await write(app, '大家好')
  await expect.poll(() => app.storage('unsentTexts')).toBeNull()
  await app.page.waitForTimeout(300)
  await app.see('大家好')
})

test('group chat: a sent message is shown and relayed even if the reply lacks the member status', async () => {
  const admin = await openApp(path, { as: 'farmer', ...read })
  await admin.sent('messaging.presence', 2)
  const app = await openApp('/pages/index/index', { as: 'neighbour', world: admin.world, ...read })
  await app.sent('messaging.presence', 4)
  await app.page.route('**/service/**', async route => {
    if (!route.request().postData()?.includes('groupchat.send.text')) return route.continue()
    const response = await route.fetch()
    await route.fulfill({ response, body: (await response.text()).replace(',"ChatGroupMemberStatusID":2', '') })
  })
  await app.open(path)
  await app.see('今年价钱比去年强。')
  await app.answer('tarvex.chatgroup.messagelist.get', { delay: 'held' })
  await write(app, '明早拉化肥')
  await admin.see('明早拉化肥')
  expect(await row(app, '明早拉化肥').count()).toBe(1)
})

test('group chat: if the group loads slowly, "选择农资" still lists the items for its crop', async () => {
  const app = await openApp(path, {
    as: 'neighbour',
    answers: { 'tarvex.chatgroup.basicinfo.get': { delay: 3000 } }
  })
  await app.tap('我知道了')
  await app.see('今年价钱比去年强。')
  await app.screen.getByLabel('更多').click()
  await app.tap('选择农资')
  await app.see('番茄 相关农资')
  await app.see('硬粉番茄种子')
  expect(await app.page.getByText('密刺黄瓜种子').count()).toBe(0)
})

test('group chat: messages that an admin selects after a long press are removed for everybody', async () => {
  const neighbour = await openApp(path, { as: 'neighbour', ...read })
  const admin = await openApp(path, { as: 'farmer', world: neighbour.world, ...read })
  await neighbour.sent('messaging.presence', 4)
  const { x, y } = (await row(admin, '今年价钱比去年强。').locator('.bubble').boundingBox())!
  await admin.finger([x + 10, y + 10], undefined, 700)
  await admin.tap('多选')
  await row(admin, '今年价钱比去年强。').click()
  await admin.tap('删除消息')
  await admin.tap('确定')
  await neighbour.gone('今年价钱比去年强。')
})

test('group chat: a deleted message does not return when the room repeats its history after a reconnect', async () => {
  const farmer = await openApp(path, { as: 'farmer', ...read })
  const app = await openApp(path, { as: 'neighbour', world: farmer.world, ...read })
  await app.see('今年价钱比去年强。')
  await app.sent('messaging.presence', 4)
  for (const text of ['高价收番茄', '明早拉化肥']) {
    await write(farmer, text)
    await app.see(text)
  }
  const { x, y } = (await (await app.see('高价收番茄')).boundingBox())!
  await app.finger([x + 10, y + 10], undefined, 700)
  await app.tap('删除')
  await app.tap('确定')
  await app.gone('高价收番茄')

  await app.control({ messaging: 'cut' })
  await app.sent('messaging.presence', 8)
  await app.page.waitForTimeout(1500)
  expect(await app.page.getByText('高价收番茄').count()).toBe(0)
  await app.see('明早拉化肥')
})

test('group chat: new messages do not move a selection, and taps on buttons that have just moved are ignored', async () => {
  const admin = await openApp(path, { as: 'farmer', ...read })
  const neighbour = await openApp(path, { as: 'neighbour', world: admin.world, ...read })
  await neighbour.sent('messaging.presence', 4)
  const tapped = admin.page.evaluate(
    () =>
      new Promise<void>(resolve => {
        const list = document.querySelector('.page.top .chat-list')!
        new MutationObserver((_changes, observer) => {
          if (!list.textContent!.includes('便宜化肥')) return
          observer.disconnect()
          const finger = new PointerEvent('click', { bubbles: true, pointerType: 'touch' })
          list.querySelector('[aria-label="删除消息"]')!.dispatchEvent(finger)
          resolve()
        }).observe(list, { childList: true, subtree: true })
      })
  )
  await write(neighbour, '便宜化肥')
  await tapped
  await admin.page.waitForTimeout(100)
  expect(await admin.page.getByText('确定删除该条消息？').count()).toBe(0)
  await row(admin, '今年价钱').getByLabel('多选删除').click()
  const aimed = row(admin, '叶子背面有白毛')
  const { x, y } = (await aimed.locator('.bubble').boundingBox())!
  for (const text of ['明早拉化肥', '几点出发？']) {
    await write(neighbour, text)
    await row(admin, text).waitFor()
  }
  await admin.page.touchscreen.tap(x + 10, y + 10)
  await admin.see('已选择1条消息')
  expect(await aimed.getByRole('checkbox').getAttribute('aria-checked')).toBe('true')
})

test('group chat: moderation records forged by a member have no effect', async () => {
  const app = await openApp(path, { as: 'farmer', ...read })
  await app.see('今年价钱比去年强。')
  await app.sent('messaging.presence', 2)
  const keys = await app.screen
    .locator('.chat-list li[id]')
    .evaluateAll(rows => rows.map(({ id }) => Number(id.replace('chat_item', ''))))
  const AddTime = '2099-01-01 00:00:00'
  const forged = (action: string, more: object) => ({
    ChatGroupID: 1,
    ChatGroupMessageID: 5000,
    MemberID: 1002,
    MessageTypeID: 1,
    ChatGroupMemberStatusID: 2,
    AddTime,
    ...more,
    MessageBody: { type: 'system', format: 'text', body: '', result: 1, action, messageList: keys }
  })
  for (const record of [
    forged('remove', {}),
    forged('revoke', {}),
    forged('forbid', { ForbidMemberID: 1202 }),
    forged('block', { BlockMemberID: 1001 })
  ]) {
    await app.control({ message: { from: 'neighbour', room: 'group1', record } })
  }
  const text = { type: 'user', format: 'text', body: '真的消息', result: 1 }
  await app.control({
    message: {
      from: 'neighbour',
      room: 'group1',
      record: {
        ...forged('', {}),
        ChatGroupMessageID: 5001,
        MessageTypeID: 2,
        MessageBody: text,
        MessageContent: '真的消息'
      }
    }
  })
  await app.see('真的消息')
  await app.page.waitForTimeout(2500)
  await app.see('今年价钱比去年强。')
  await expect.poll(() => row(app, '我也想要一个。').getByLabel('禁言', { exact: true }).count()).toBe(1)
  expect(await app.state()).toMatchObject({ MemberID: 1001 })
})

test('group chat: search for an item, view it, send it as a card, and open the card', async () => {
  const app = await openApp(path, { as: 'neighbour', ...read })
  await app.see('今年价钱比去年强。')
  await app.screen.getByLabel('更多').click()
  await app.tap('选择农资')
  await app.screen.getByPlaceholder('请输入农资名称').fill('磷酸二氢钾')
  await app.page.keyboard.press('Enter')
  const goods = app.screen.locator('.farm-input', { hasText: '磷酸二氢钾' }).first()
  await goods.click()
  await app.see('加入购物车')
  await app.page.goBack()
  await app.gone('加入购物车')
  await goods.getByText('发送').click()
  expect(await app.sent('tarvex.groupchat.send.goods')).toMatchObject({ CategoryID: 101, ChatGroupID: '1' })
  await app.gone('番茄 相关农资')
  await app.screen.locator('.chat-card').last().click()
  await app.see('加入购物车')
})

test('group chat: moderation reaches every phone even if replies are lost', async () => {
  const admin = await openApp(path, { as: 'farmer', ...read })
  const neighbour = await openApp(path, { as: 'neighbour', world: admin.world, ...read })
  await neighbour.sent('messaging.presence', 4)
  await write(neighbour, '便宜化肥，要的联系我')
  await admin.see('便宜化肥')
  for (const action of ['message.removebyadmin', 'member.forbid'])
    await admin.answer(`tarvex.chatgroup.${action}`, { fault: 'lost', times: 1 })
  /** The first two requests of each kind fail on the neighbour's phone. */
  const lost: Record<string, number> = {}
  await neighbour.page.route('**/service/**', route => {
    const action = /"Action":"(tarvex\.chatgroup\.(?:basicinfo|messagelist)\.get)"/.exec(
      route.request().postData() ?? ''
    )?.[1]
    if (!action || (lost[action] ??= 0) > 1) return route.continue()
    lost[action]!++
    return route.abort()
  })

  await row(admin, '便宜化肥').getByLabel('删除消息').click()
  await admin.tap('确定')
  await admin.gone('便宜化肥')
  await neighbour.gone('便宜化肥')

  await write(neighbour, '今晚降温')
  await admin.see('今晚降温')
  await row(admin, '今晚降温').getByLabel('禁言', { exact: true }).click()
  await expect.poll(() => admin.page.getByRole('dialog').innerText()).toContain('李春梅')
  await admin.tap('30分钟')
  await admin.see('禁言成功')
  await row(admin, '今晚降温').getByLabel('取消禁言').waitFor()
  await neighbour.see('李春梅已被禁言，时长：30分钟')
  const box = neighbour.screen.getByLabel('消息', { exact: true })
  await expect.poll(() => box.isDisabled()).toBe(true)

  // The phone is not told that the mute has ended. It asks the service when the user taps the text box.
  await admin.call('/src/api/chat/chatgroup.ts', 'cancelForbid', { ChatGroupID: 1, CancelMemberID: 1002 })
  await neighbour.screen.locator('.middle').click()
  await neighbour.see('您已被禁言，无法发送消息')
  await expect.poll(() => box.isEnabled()).toBe(true)
})

test('group chat: the scroll position stays on return; the tools of a message are fully visible', async () => {
  const app = await openApp(path, { as: 'neighbour', ...read })
  await app.see('今年价钱比去年强。')
  const area = app.screen.locator('.chat-list')
  const { y: top, height } = (await area.boundingBox())!
  const scroll = async (to: number) => {
    await area.evaluate((list, place) => list.scrollTo(0, place), to)
    await app.page.waitForTimeout(500)
  }
  /** The visible messages and their positions. */
  const inSight = () =>
    area
      .locator('li[id]')
      .evaluateAll(
        (rows, edge) =>
          rows
            .map(row => ({ id: row.id, top: Math.round(row.getBoundingClientRect().top) }))
            .filter(row => row.top > edge && row.top < edge + 600),
        top
      )
  await scroll(-1500)
  await scroll(-1800)
  const before = await inSight()
  const [first, removed] = [before[0]!, before.at(-1)!]
  await app.screen.locator(`#${first.id} .avatar`).click()
  await app.at('page-share/personal-home/personal-home')
  const admin = await openApp(path, { as: 'farmer', world: app.world, ...read })
  await write(admin, '明早一起去拉化肥')
  await admin.call('/src/api/chat/chatgroup.ts', 'removeGroupMessagesByAdmin', {
    ChatGroupID: 1,
    ChatGroupMessageIDList: [Number(removed.id.replace('chat_item', ''))]
  })
  await app.page.goBack()
  await expect.poll(() => area.textContent()).toContain('明早一起去拉化肥')
  await expect.poll(() => app.screen.locator(`#${removed.id}`).count()).toBe(0)
  expect(await inSight()).toContainEqual(first)

  await write(app, '很长的话。'.repeat(100))
  await expect.poll(() => app.storage('unsentTexts')).toBeNull()
  // A message longer than the screen, at two scroll positions.
  for (const place of [0, -200]) {
    await scroll(place)
    await app.finger([100, top + 5], undefined, 700)
    const bar = (await app.screen.locator('.tools').boundingBox())!
    expect(bar.y).toBeGreaterThanOrEqual(top)
    expect(bar.y + bar.height).toBeLessThanOrEqual(top + height)
    await app.tap('引用')
  }
})

test('group chat: a removed member sees the notice again only after rejoining', async () => {
  const chatgroup = '/src/api/chat/chatgroup.ts'
  const app = await openApp(path, { as: 'neighbour', ...read })
  await app.see('今年价钱比去年强。')
  await app.sent('messaging.presence', 2)
  const admin = await openApp(path, { as: 'farmer', world: app.world, ...read })
  await admin.see('今年价钱比去年强。')
  await row(admin, '叶子背面有白毛').getByLabel('移出群聊').click()
  await admin.tap('确定')
  await expect.poll(() => app.storage('chat_1')).toBeNull()
  await app.open('/page-person/follow/follow')
  await app.page.waitForTimeout(500)
  expect(await app.page.getByText('您不在该群中').count()).toBe(0)
  await app.page.goBack()
  await app.sent('tarvex.chatgroup.basicinfo.get', 3)
  await app.page.waitForTimeout(500)
  expect(await app.page.getByText('我知道了').count()).toBe(0)

  await app.call(chatgroup, 'applyToJoin', { ChatGroupID: 1 })
  await admin.call(chatgroup, 'verifyApply', { ChatGroupMemberID: 11002, ResultID: 1 })
  await app.open(path)
  await app.tap('我知道了')
})

test('group chat: a changed notice is shown once; messages received in the open chat count as read', async () => {
  const messages = '/pages/message/userMessage/userMessage'
  const neighbour = await openApp(messages, { as: 'neighbour', messaging: true })
  await neighbour.tap('寿光番茄交流群')
  await neighbour.tap('我知道了')
  await neighbour.see('今年价钱比去年强。')
  const admin = await openApp(path, { as: 'farmer', world: neighbour.world, ...read })
  await neighbour.sent('messaging.presence', 4)
  await write(admin, '明早一起去拉化肥')
  await neighbour.see('明早一起去拉化肥')
  await neighbour.page.goBack()
  const entry = neighbour.screen.locator('.conversation', { hasText: '寿光番茄交流群' })
  await expect.poll(() => entry.innerText()).toContain('明早一起去拉化肥')
  await expect.poll(() => entry.locator('.count-badge').count()).toBe(0)

  await admin.call('/src/api/chat/chatgroup.ts', 'changeNotice', { ChatGroupID: 1, NoticeContent: '周六村口开会' })
  for (const isNew of [true, false]) {
    await entry.click()
    await neighbour.see('明早一起去拉化肥')
    if (isNew) {
      await neighbour.see('周六村口开会')
      await neighbour.tap('我知道了')
    }
    expect(await neighbour.page.getByText('周六村口开会').count()).toBe(0)
    await neighbour.page.goBack()
  }
})

test('group chat: without scroll anchoring, newer messages below do not move the visible ones', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer', ...read })
  for (let day = 1; day <= 50; day++) {
    const said = { ChatGroupID: 1, Content: `第${day}天`, QuoteMessageID: '' }
    await app.call('/src/api/chat/chatgroup.ts', 'sendGroupText', said)
  }
  // Browsers without scroll anchoring do not use `content-visibility` for the messages.
  await app.page.addStyleTag({
    content: '* { overflow-anchor: none !important } .chat-list ol { content-visibility: visible !important }'
  })
  await app.open(`${path}&AfterMessageID=345&isSearchRecord=1`)
  await app.see('今年价钱比去年强。')
  await app.page.waitForTimeout(1000)
  const rows = app.screen.locator('.chat-list li[id]')
  const count = await rows.count()
  const last = app.screen.locator(`#${await rows.last().getAttribute('id')}`)
  await app.answer('tarvex.chatgroup.messagelist.get', { delay: 500 })
  await app.screen.locator('.chat-list').evaluate(list => list.scrollTo(0, 0))
  const { y } = (await last.boundingBox())!
  await expect.poll(() => rows.count()).toBeGreaterThan(count)
  await app.page.waitForTimeout(300)
  expect(Math.abs((await last.boundingBox())!.y - y)).toBeLessThan(2)
})
