import { test } from 'vitest'
import { openApp } from '../../../test/app'

test('chat records: a day without pictures does not hide the other days', async () => {
  const app = await openApp('/page-exchange/chat-record/chat-record?CategoryID=202&ConsultMemberID=1001', {
    as: 'farmer'
  })
  const picture = { ConsultMessageID: 105, MessageContent: 'photo/cucumber-2.jpg' }
  const Data = [{ Date: '2026-12-20' }, { Date: '2026-12-19', ResourceList: [picture] }]
  await app.answer('tarvex.consult.message.resource.search', { reply: { Data }, times: 1 })
  await app.tap('图片')
  await app.see('2026/12/19')
  await app.screen.getByLabel('查看图片').waitFor()
})
