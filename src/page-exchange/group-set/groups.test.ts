import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const screen = (name: string, query = '') => `/page-exchange/${name}/${name}?${query}`
const confirm = (app: App) => app.page.locator('.van-dialog').getByText('确定', { exact: true }).click()

test('groups: a farmer searches for a group and applies; the admin accepts; older messages stay hidden', async () => {
  const newcomer = await openApp(screen('group-list', 'pageType=exchange&ParentID=100&CategoryId=101'), {
    as: 'newcomer'
  })
  await newcomer.tap('请输入关键词')
  await newcomer.screen.getByPlaceholder('请输入关键词').fill('番茄')
  await newcomer.page.keyboard.press('Enter')
  await newcomer.screen.getByRole('button', { name: '加入' }).click()
  await newcomer.see('申请成功')
  await newcomer.tap('待审核')
  await newcomer.see('审核中...')
  expect(await newcomer.received('tarvex.chatgroup.join.apply')).toHaveLength(1)

  const admin = await openApp(screen('exchange'), { as: 'farmer', world: newcomer.world })
  await admin.see('（3）')
  await admin.tap('去审核')
  await admin.screen.locator('li', { hasText: '赵小禾' }).getByText('通过').click()
  await admin.see('您确定通过该申请吗？')
  await confirm(admin)
  await admin.gone('赵小禾')
  await admin.tap('批量驳回')
  await confirm(admin)
  await admin.see('暂无申请')
  expect((await admin.sent('tarvex.chatgroup.apply.batchverify')).ChatGroupMemberIDList).toEqual([11204, 11207])

  await newcomer.open(screen('chat', 'ChatGroupID=1'))
  await newcomer.tap('我知道了')
  await newcomer.see('寿光番茄交流群')
  expect(await newcomer.page.getByText('今年价钱比去年强。').count()).toBe(0)
})

test('group applications: a reload does not move the next application from under the finger', async () => {
  const newcomer = await openApp('/pages/index/index', { as: 'newcomer' })
  await newcomer.call('/src/api/chat/chatgroup.ts', 'applyToJoin', { ChatGroupID: 1 })
  const admin = await openApp(screen('approval'), { as: 'farmer', world: newcomer.world })
  const [first, second] = [admin.screen.locator('li').first(), admin.screen.locator('li').nth(1)]
  await first.getByText('通过').click()
  const name = await second.locator('.one-line').innerText()
  await admin.answer('tarvex.chatgroup.verifylist.get', { delay: 'held', times: 1 })
  await confirm(admin)
  await admin.see('操作成功')
  const next = admin.screen.locator('li', { hasText: name }).getByText('驳回')
  const { x, y } = (await next.boundingBox())!
  await admin.release('tarvex.chatgroup.verifylist.get')
  await admin.page.waitForTimeout(100)
  await admin.page.mouse.click(x + 20, y + 20)
  await confirm(admin)
  await admin.gone(name)
})

test('group settings: the admin renames the group, sets the notice, removes members; a refused pin is reset', async () => {
  const app = await openApp(screen('chat', 'ChatGroupID=1'), { as: 'farmer', messaging: true, storage: { chat_1: 1 } })
  await app.sent('messaging.presence', 2)
  await app.screen.getByLabel('更多').click()
  await app.tap('群设置')
  expect(await app.at('page-exchange/group-set/group-set')).toEqual({ ChatGroupID: '1', GroupRoleID: '1' })
  await expect.poll(() => app.screen.locator('.member-cell').count()).toBe(18)

  await app.tap('群名称')
  await app.page.getByPlaceholder('请输入群名称').fill('')
  await app.tap('确定')
  await app.see('请输入群名称')
  await app.page.getByPlaceholder('请输入群名称').fill('番茄丰收群')
  await app.tap('确定')
  await app.see('番茄丰收群')

  await app.tap('群公告')
  await app.screen.getByLabel('群公告').fill('明天九点，村口试新品种。')
  await app.tap('保存')
  await confirm(app)
  await app.at('page-exchange/group-set/group-set')
  await app.see('明天九点，村口试新品种。')

  await app.answer('tarvex.chatgroup.settop', { reply: { Status: 'Failed', ErrMsg: '系统繁忙' }, times: 1 })
  const pin = app.screen.getByRole('switch')
  await pin.click()
  await app.see('系统繁忙')
  await expect.poll(() => pin.getAttribute('aria-checked')).toBe('false')

  await app.screen.getByLabel('移出成员').click()
  await app.tap('王大山')
  await app.see('不能移出自己')
  await app.tap('全选')
  await expect.poll(() => app.screen.locator('li [aria-checked="true"]').count()).toBe(285)
  await app.tap('全选')
  await app.tap('孙长河')
  await app.tap('刘桂芳')
  await app.tap('删除')
  await confirm(app)
  await app.see('移出成功')
  const records = (await app.received('messaging.message')).map(
    ({ params }) => params.record as Record<string, unknown>
  )
  expect(records.map(({ KickoutMemberID, MemberID }) => [KickoutMemberID, MemberID])).toEqual([
    [1201, 1001],
    [1202, 1001]
  ])
  await app.at('page-exchange/group-set/group-set')
  await app.see('群信息（284）')

  await app.tap('查看更多群成员 >')
  await app.see('群成员(284)')
  for (const count of [160, 240, 284]) {
    await app.screen.evaluate(page => page.scrollTo(0, page.scrollHeight))
    await expect.poll(() => app.screen.locator('.member-cell').count()).toBe(count)
  }
  await app.page.goBack()

  await app.tap('退出')
  await confirm(app)
  await app.at('pages/message/userMessage/userMessage')
  await app.gone('番茄丰收群')
  expect(await app.storage('chat_1')).toBeNull()
})

test('group list: the selected category is loaded again after a network error', async () => {
  const list = 'tarvex.topcategory.chatgroup.list.get'
  const app = await openApp(screen('group-list', 'ParentID=100&CategoryId=101'), { as: 'farmer' })
  await app.see('黄瓜种植技术群')
  await app.answer(list, { fault: 'broken', times: 2 })
  await app.tap('瓜果')
  await app.see('群信息加载失败')
  expect(await app.page.getByText('暂无群信息').count()).toBe(0)
  await app.see('西瓜高产交流群')
  await app.gone('群信息加载失败')

  // On return, the category from the query is selected again.
  await app.tap('请输入关键词')
  await app.at('page-exchange/group-search/group-search')
  await app.page.goBack()
  await app.see('黄瓜种植技术群')
})

test('chat records: search for texts and pictures, and open the chat at a hit', async () => {
  const app = await openApp(screen('chat-record', 'ChatGroupID=1'), { as: 'neighbour', storage: { chat_1: 1 } })
  await app.screen.getByPlaceholder('请输入关键词').fill('水带')
  await app.page.keyboard.press('Enter')
  await expect.poll(() => app.screen.locator('.hit').count()).toBe(10)
  await app.screen.evaluate(page => page.scrollTo(0, page.scrollHeight))
  await expect.poll(() => app.screen.locator('.hit').count()).toBe(14)
  await app.screen.locator('.hit').last().click()
  expect(await app.at('page-exchange/chat/chat')).toMatchObject({ ChatGroupID: '1', isSearchRecord: '1' })
  await expect.poll(() => app.screen.locator('.found').innerText()).toContain('这水带装得整齐')
  await app.page.goBack()

  await app.tap('图片')
  const pictures = app.screen.getByLabel('查看图片')
  // Whether the first page fills the screen depends on the time of day.
  await expect
    .poll(async () => {
      // without a change of position there is no scroll event
      await app.screen.evaluate(page => page.scrollTo(0, 1))
      await app.page.waitForTimeout(50)
      await app.screen.evaluate(page => page.scrollTo(0, page.scrollHeight))
      return pictures.count()
    })
    .toBeGreaterThan(10)
  await app.screen.evaluate(page => page.scrollTo(0, 0))
  const { x, y } = (await pictures.first().boundingBox())!
  await app.finger([x + 20, y + 20], undefined, 700)
  await app.tap('定位到聊天位置')
  await app.at('page-exchange/chat/chat')
  await app.page.goBack()
  await app.tap('视频')
  await app.screen.getByLabel('播放视频').first().click()
  await expect.poll(() => app.page.locator('.my-video video').count()).toBe(1)
})

test.each([
  ['farmer', 'tarvex.consult.message.search'],
  ['professor', 'tarvex.consult.teachermessage.search']
] as const)('chat records: the %s searches the messages of a consultation', async (as, action) => {
  const app = await openApp(screen('chat-record', 'CategoryID=202&ConsultMemberID=1001'), { as })
  await app.screen.getByPlaceholder('请输入关键词').fill('病叶')
  await app.page.keyboard.press('Enter')
  await app.screen.locator('.hit').first().click()
  expect(await app.at('page-exchange/consult/consult')).toMatchObject({
    ConsultID: '7006',
    CategoryID: '202',
    ConsultMemberID: '1001',
    isSearchRecord: '1'
  })
  expect(await app.sent(action)).toMatchObject({ SearchContent: '病叶', PageID: 1, PageSize: 10 })
})

test('group invitation: a scanned code opens it; a guest has to sign in first', async () => {
  const scene = encodeURIComponent('CID=2&MID=1002')
  const guest = await openApp(screen('invite-group', `scene=${scene}`))
  await guest.at('page-person/login/login-accredit/login-accredit')
  const app = await openApp(screen('invite-group', `scene=${scene}`), { as: 'newcomer' })
  await app.see('黄瓜种植技术群(158)')
  await app.see('李春梅')
  await app.tap('申请加入')
  expect(await app.at('page-exchange/chat/chat')).toEqual({ ChatGroupID: '2' })
  expect(await app.sent('tarvex.chatgroup.join.apply')).toMatchObject({ ChatGroupID: '2', InviterMemberID: '1002' })
})

test('group code: a toast says that the poster could not be saved', async () => {
  const app = await openApp(screen('group-code', 'ChatGroupID=1&GroupName=番茄'), { as: 'farmer' })
  await app.screen.getByAltText('群小程序码').waitFor()
  await app.page.route('**/poster/**', route => route.abort())
  await app.tap('下载海报')
  await app.see('保存失败')
  await app.gone('下载中...')
})

test('groups: applications, decisions and settings are sent again after a network error', async () => {
  const lost = Object.fromEntries(
    [
      'join.apply',
      'apply.verify',
      'groupname.modify',
      'groupnotice.modify',
      'member.batchkickout',
      'message.clear',
      'exitgroup'
    ].map(name => [`tarvex.chatgroup.${name}`, { fault: 'broken', times: 1 } as const])
  )
  const newcomer = await openApp(screen('invite-group', 'ChatGroupID=1&InviterMemberID=1001'), {
    as: 'newcomer',
    answers: lost
  })
  await newcomer.tap('申请加入')
  await newcomer.see('申请成功，请等待审核')

  const app = await openApp(screen('approval'), { as: 'farmer', world: newcomer.world })
  await app.screen.locator('li', { hasText: '赵小禾' }).getByText('通过').click()
  await confirm(app)
  await app.see('操作成功')
  await app.gone('赵小禾')

  await app.open(screen('group-set', 'ChatGroupID=1&GroupRoleID=1'))
  await app.tap('群名称')
  await app.page.getByPlaceholder('请输入群名称').fill('番茄丰收群')
  await app.tap('确定')
  await app.see('修改成功')
  await app.tap('群公告')
  await app.screen.getByLabel('群公告').fill('周六开会')
  await app.tap('保存')
  await confirm(app)
  await app.at('page-exchange/group-set/group-set')
  await app.see('周六开会')
  await app.screen.getByLabel('移出成员').click()
  await app.tap('孙长河')
  await app.tap('删除')
  await confirm(app)
  await app.see('移出成功')
  await app.at('page-exchange/group-set/group-set')
  await app.see('群信息（286）')
  await app.tap('清空聊天记录')
  await confirm(app)
  await app.see('清空成功')
  await app.tap('退出')
  await confirm(app)
  await app.at('pages/message/userMessage/userMessage')
  for (const action of Object.keys(lost)) expect([action, await app.received(action)]).toMatchObject([action, [{}, {}]])
})

test('group settings: the chat is emptied even if the user has returned to it before the reply', async () => {
  const action = 'tarvex.chatgroup.message.clear'
  const app = await openApp(screen('chat', 'ChatGroupID=1'), {
    as: 'neighbour',
    storage: { chat_1: 1 },
    answers: { [action]: { delay: 'held' } }
  })
  await app.see('今年价钱比去年强。')
  await app.open(screen('group-set', 'ChatGroupID=1'))
  await app.tap('清空聊天记录')
  await confirm(app)
  await app.sent(action)
  await app.page.goBack()
  await app.at('page-exchange/chat/chat')
  await app.release(action)
  await app.see('清空成功')
  await app.gone('今年价钱比去年强。')
})
