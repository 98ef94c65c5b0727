import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import type { ChatMessage } from '../../api/chat/message'

const consultation = '/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001'
const record = (ConsultMessageID: number, body: string, fields: Partial<ChatMessage> = {}): Partial<ChatMessage> => ({
  ConsultMessageID,
  CategoryID: 101,
  ConsultMemberID: 1001,
  MemberID: 2001,
  MessageTypeID: 2,
  MessageContent: body,
  MessageBody: { type: 'user', format: 'text', body, result: 1 },
  AddTime: '2026-05-01 08:30',
  ...fields
})
const asks = async (app: App, action: string) => (await app.received(action)).length

test('consultation: its end opens the evaluation even if the detail cannot be loaded; leaving marks messages as read', async () => {
  const app = await openApp(consultation, { as: 'farmer', messaging: true })
  await app.see('番茄叶子发黄，是缺肥还是生病了？')
  await app.sent('messaging.presence', 2)
  await app.control({ message: { from: 'teacher', to: 'farmer', record: record(901, '明天打药') } })
  await app.see('明天打药')
  await app.answer('tarvex.consult.detail.get', { fault: 'broken' })
  const end = record(902, '咨询已结束', { MessageActionID: 8, tagType: 1, ConsultID: 7005, EvaluateStatusID: 1 })
  await app.control({ message: { from: 'teacher', to: 'farmer', record: end } })
  await app.see('请对本次咨询进行评价')
  await app.see('咨询已结束')
  await app.tap('取消')
  await expect
    .poll(async () => (await app.received('tarvex.consult.message.read')).at(-1)?.params)
    .toMatchObject({ CategoryID: 101, ConsultMemberID: 1001, ConsultMessageID: 902 })
})

test("teacher's messages: a question in an unknown consultation reloads the queue, but not the detail", async () => {
  const list = 'tarvex.teacher.inconsult.list'
  const answers = { [list]: { reply: { Data: [] } } }
  const app = await openApp('/pages/my/my', { as: 'teacher', messaging: true, answers })
  // Once connected, the app loads the data of the visible screen again. Open the queue after that.
  await app.sent('messaging.presence', 2)
  await app.tap('消息')
  await app.see('暂无数据')

  await app.answer(list, {})
  expect(await app.page.getByText('王大山').count()).toBe(0)
  const question = record(904, '还有虫', { ConsultID: 7005, MemberID: 1001 })
  await app.control({ message: { from: 'farmer', to: 'teacher', record: question } })
  await app.see('王大山')
  expect(await asks(app, list)).toBe(2)
  expect(await asks(app, 'tarvex.consult.detail.get')).toBe(0)
})
