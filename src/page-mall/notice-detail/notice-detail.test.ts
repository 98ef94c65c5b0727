import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('notice: counts as read only after it has been shown', async () => {
  const app = await openApp('/page-mall/notice-detail/notice-detail?NoticeID=99', { as: 'farmer' })
  await app.see('通知不存在')
  expect(Number((await app.state()).globalNoticeID)).toBeLessThan(99)
  await app.answer('tarvex.sitenotice.detail.get', {
    reply: { Data: { NoticeDetail: { NoticeID: 99, Subject: '春耕通知', Content: '<p>开春了</p>' } } }
  })
  await app.open('/page-mall/notice-detail/notice-detail?NoticeID=99')
  await app.see('开春了')
  expect((await app.state()).globalNoticeID).toBe(99)
})
