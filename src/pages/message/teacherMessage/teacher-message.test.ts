import { expect, test } from 'vitest'
import { openApp } from '../../../../test/app'
import { $formatDateTimeS } from '../../../utils/dates'

test('teacher messages: a refused list shows one toast, and "重新加载" loads it', async () => {
  const refused = { reply: { Status: 'Failed', ErrMsg: '服务繁忙' } }
  const lists = {
    咨询中: ['tarvex.teacher.inconsult.list', '待接入'],
    交流群: ['tarvex.chatgroup.joined.list.get', '番茄'],
    已完结: ['tarvex.teacher.endconsult.list', '没有更多数据了']
  }
  const answers = Object.fromEntries(Object.values(lists).map(([action]) => [action, refused]))
  const app = await openApp('/pages/message/teacherMessage/teacherMessage', { as: 'teacher', answers })
  for (const [tab, [action, content]] of Object.entries(lists)) {
    if (tab === '已完结') await app.finger([320, 500], [60, 500])
    else await app.screen.getByRole('tab', { name: tab }).click()
    await app.see('消息加载失败')
    await app.page.waitForTimeout(200)
    expect(await app.page.getByText('服务繁忙').count()).toBe(1)
    await app.answer(action!, {})
    await app.tap('重新加载')
    await app.see(content!)
    expect(await app.page.getByText('重新加载').count()).toBe(0)
  }
})

test('teacher messages: lists are reloaded after a network error, and may lack fields; a farmer who waits too long moves to "超时待回复"', async () => {
  const app = await openApp('/pages/message/teacherMessage/teacherMessage', { as: 'teacher' })
  await app.see('王大山')
  const queue = 'tarvex.teacher.inconsult.list'
  await app.open('/page-person/follow/follow')
  await app.page.clock.install()
  await app.answer(queue, { fault: 'broken' })
  const before = (await app.received(queue)).length
  await app.page.goBack()
  await app.sent(queue, before + 2)

  const entry = { ConsultID: 1, MemberID: 2, CategoryID: 101, Nickname: '新来的农户', LastMessage: null }
  const waiting = (ConsultID: number, minutes: number) => ({
    ...entry,
    ConsultID,
    Nickname: `等了${minutes}分钟的农户`,
    TimeStrOriginTime: $formatDateTimeS(Date.now() - minutes * 60000)
  })
  const LimitedReply = [waiting(2, 1), waiting(3, 6)]
  await app.answer(queue, { reply: { Data: { Wait: null, Timeout: [entry], LimitedReply } } })
  const group = { ChatGroupID: 1, GroupName: '番茄群', LastMessage: null }
  await app.answer('tarvex.chatgroup.joined.list.get', { reply: { Data: [group] } })
  await app.see('新来的农户')
  await app.see('待接入（0）')
  // The sections have the order of the reply.
  expect(await app.screen.locator('.group').first().innerText()).toContain('超时待回复')
  await app.page.clock.fastForward(10000)
  await app.screen.locator('section', { hasText: '超时待回复' }).getByText('等了6分钟的农户').waitFor()
  await app.see('5分钟内待回复（1）')
  await app.screen.getByRole('tab', { name: '交流群' }).click()
  await app.see('番茄群')
})

test('teacher messages: the back button closes the menu of the groups, not the tab', async () => {
  const app = await openApp('/pages/message/teacherMessage/teacherMessage', { as: 'teacher' })
  await app.screen.getByRole('tab', { name: '交流群' }).click()
  await app.screen.getByLabel('发起').click()
  await app.see('申请入群')
  await app.page.goBack()
  await app.gone('申请入群')
  await app.at('pages/message/teacherMessage/teacherMessage')
})

test('teacher messages: a message from before the start is counted once, although it is delivered again', async () => {
  const farmer = await openApp('/pages/index/index', { as: 'farmer' })
  const MessageBody = { type: 'user', format: 'text', body: '还有虫' }
  const question = { ConsultID: 7005, CategoryID: 101, ConsultMemberID: 1001, MemberID: 1001, MessageTypeID: 2 }
  await farmer.control({ message: { from: 'farmer', to: 'teacher', record: { ...question, MessageBody } } })

  const app = await openApp('/pages/message/teacherMessage/teacherMessage', {
    as: 'teacher',
    world: farmer.world,
    messaging: true,
    answers: {
      // The app receives messages only after this reply, which is held until the queue is loaded.
      'quelmora.system.config.get': { delay: 'held' },
      // The app loads the groups after it has received the message. Then it would load the queue again.
      'tarvex.chatgroup.joined.list.get': { delay: 'held' }
    }
  })
  await app.see('王大山')
  await app.release('quelmora.system.config.get')
  await app.sent('messaging.presence')
  await app.page.waitForTimeout(500)
  expect(await app.screen.getByRole('button', { name: '王大山' }).getByText('1', { exact: true }).count()).toBe(1)
})
