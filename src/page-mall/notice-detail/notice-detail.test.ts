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

test('notice: pictures keep their shape and long lines wrap, even if the text sets sizes for a larger screen', async () => {
  const line = `<p style="white-space: nowrap">${'明天降温，请给大棚加盖草帘。'.repeat(4)}</p>`
  const Content = `${line}<p><img src="/logo.svg" style="width: 750px; height: 1500px"></p>`
  const app = await openApp('/page-mall/notice-detail/notice-detail?NoticeID=99', {
    as: 'farmer',
    answers: { 'tarvex.sitenotice.detail.get': { reply: { Data: { NoticeDetail: { NoticeID: 99, Content } } } } }
  })
  const text = await app.see(/明天降温/)
  expect(await text.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0)
  const { width, height } = (await app.screen.locator('.rich-text img').boundingBox())!
  expect(width).toBeGreaterThan(300)
  expect(height).toBeCloseTo(width, 0)
})
