import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const list = 'tarvex.templatedetail.list.get'
const notices = (app: App) => app.screen.locator('article')

async function deleteFirst(app: App): Promise<void> {
  const all = await notices(app).count()
  await notices(app).first().getByLabel('删除').click()
  await app.see('您确定删除当前通知吗')
  await app.tap('确定')
  await expect.poll(() => notices(app).count()).not.toBe(all)
}

test('notice list: after deletions, the next pages have no gaps or duplicates', async () => {
  const app = await openApp('/page-exchange/notice-list/notice-list?pageType=service&id=2', {
    as: 'farmer',
    answers: { 'tarvex.sitemessage.notifyrecord.delete': { fault: 'broken', times: 1 } }
  })
  await app.see('商品已发货')
  await notices(app).first().getByLabel('删除').click()
  await app.tap('取消')
  for (let count = 0; count < 3; count++) await deleteFirst(app)
  expect(await notices(app).count()).toBe(7)
  await expect
    .poll(async () => {
      await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
      return await notices(app).count()
    })
    .toBe(21)
  expect(new Set(await notices(app).locator('time').allInnerTexts()).size).toBe(21)
  await expect
    .poll(async () => {
      await app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
      return await app.screen.getByText('没有更多数据了').isVisible()
    })
    .toBe(true)
  await app.page.mouse.wheel(0, 300)
  await app.see('没有更多了')
})

test('notice list: loads more when deletions have left only a few', async () => {
  const app = await openApp('/page-exchange/notice-list/notice-list?pageType=service&id=2', { as: 'farmer' })
  await app.see('商品已发货')
  for (let count = 0; count < 4; count++) await deleteFirst(app)
  await expect.poll(() => notices(app).count()).toBe(10)
  expect(await app.sent(list, 2)).toMatchObject({ TemplateCategoryID: '2', PageID: 1, PageSize: 10 })
})

test('notice list: shows "暂无通知" after the last deletion, even if a reload is still running', async () => {
  const reply = (...ids: number[]) => ({
    reply: { Data: { MessageList: ids.map(id => ({ SiteMessageNotifyRecordID: id, Subject: `通知${id}` })) } }
  })
  const app = await openApp('/page-exchange/notice-list/notice-list?pageType=service&id=2', {
    as: 'farmer',
    answers: { [list]: { ...reply(1, 2), times: 1 }, 'tarvex.sitemessage.notifyrecord.delete': { reply: {} } }
  })
  await app.see('通知2')
  await app.answer(list, { ...reply(2), delay: 'held', times: 1 })
  await app.answer(list, reply())
  await deleteFirst(app)
  await app.sent(list, 2)
  await deleteFirst(app)
  await app.release(list)
  await app.see('暂无通知')
})

test('notice list: a refused deletion removes nothing, and a failed list can be loaded again', async () => {
  const app = await openApp('/page-exchange/notice-list/notice-list?pageType=service&id=4', {
    as: 'farmer',
    answers: {
      [list]: { reply: { Status: 'Failed', ErrMsg: '系统繁忙' }, times: 1 },
      'tarvex.sitemessage.notifyrecord.delete': { reply: { Status: 'Failed', ErrMsg: '暂时不能删除' } }
    }
  })
  await app.tap('重新加载')
  await app.see('每日签到，积分增加20分。')
  const all = await notices(app).count()
  await notices(app).first().getByLabel('删除').click()
  await app.tap('确定')
  await app.see('暂时不能删除')
  expect(await notices(app).count()).toBe(all)
  await app.tap('每日签到，积分增加20分。')
  await app.at('page-person/point-account/point-account')
})

test('notice list: announcements can be opened but not deleted', async () => {
  const app = await openApp('/page-exchange/notice-list/notice-list?pageType=notice&id=', { as: 'farmer' })
  await app.see('专家咨询服务时间调整')
  expect(await app.screen.getByLabel('删除').count()).toBe(0)
  await app.tap('专家咨询服务时间调整')
  expect(await app.at('page-mall/notice-detail/notice-detail')).toEqual({ NoticeID: '11' })
})
