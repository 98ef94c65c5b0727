import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const rows = (app: App) => app.screen.locator('.van-tab__panel-wrapper:not(.van-tab__panel-wrapper--inactive) ul > *')
const toEnd = (app: App) => app.screen.evaluate(screen => screen.scrollTo(0, screen.scrollHeight))
const withdrawal = { WithdrawAmount: '10.00', WithdrawStatus: '待审核', WithdrawStatusID: 1 }
const transaction = { TransactionTypeID: 1, Memo: '分润', Amount: '1.00' }
const charge = {
  ChargeOrderStatusID: 3,
  ChargeOrderStatus: '已完成',
  ChargeAmount: '100.00',
  PaymentAgencyName: '微信'
}

test.each([
  [
    'withdrawal',
    'tarvex.withdraw.list.get',
    (id: number) => ({ ...withdrawal, WithdrawID: id, AddTime: '2026-05-01 08:00:00' })
  ],
  [
    'transaction',
    'tarvex.account.transaction.get',
    (id: number) => ({ ...transaction, AddTime: '2026-05-01 08:00:00', BalanceAmount: `${id}.00` })
  ],
  [
    'recharge-manage',
    'tarvex.charge.list.get',
    (id: number) => ({ ...charge, ChargeOrderID: id, AddTime: '2026-05-01 08:00:00' })
  ]
])('paged tabs: a `Count` equal to the page size does not end the list (%s)', async (screen, action, entry) => {
  const page = (from: number, Count: number) => ({
    reply: { Data: { List: Array.from({ length: Count }, (_, index) => entry(from + index)), Count } },
    times: 1
  })
  const app = await openApp(`/page-sales/my-account/${screen}?pageType=RechargeAccount`, {
    as: 'farmer',
    size: { width: 360, height: 560 },
    answers: { [action]: page(1, 10) }
  })
  await expect.poll(() => app.screen.locator('main li').count()).toBe(10)
  await app.answer(action, page(11, 3))
  await toEnd(app)
  await expect.poll(() => app.screen.locator('main li').count()).toBe(13)
  await toEnd(app)
  await app.see('没有更多数据了')
  expect((await app.received(action)).map(({ params }) => params.PageID)).toEqual([1, 2])
})

test('favourites: invalid items stay in the list without their parts, and another tab starts at its top', async () => {
  const sold = (GoodsID: number) => ({
    GoodsID,
    StatusID: 1,
    GoodsAliasName: `黄板${GoodsID}`,
    ThumbImagePath: '',
    Price: '9.90'
  })
  const FavoriteList = [
    ...[1, 2, 3, 4, 5, 6].map(sold),
    { StatusID: 3 },
    { StatusID: 3 },
    { StatusID: 3 },
    { StatusID: 3, SubGoodsList: [sold(7)] }
  ]
  const answers = { 'tarvex.favorite.list.get': { reply: { Data: { FavoriteList, FavoriteCount: 9 } } } }
  const app = await openApp('/page-mall/favorite/favorite', { as: 'farmer', answers })
  await expect.poll(() => rows(app).count()).toBe(10)
  expect(await app.screen.getByText('此商品已失效').count()).toBe(4)
  expect(await app.screen.getByText('组合商品清单').count()).toBe(0)
  for (const name of ['积分商品', '普通商品']) {
    await toEnd(app)
    await app.tap(name)
    await expect.poll(() => rows(app).count()).toBe(10)
    expect(await app.screen.evaluate(screen => screen.scrollTop)).toBe(0)
  }
})

test('favourites: on return, an item removed elsewhere is gone and the list has no gap', async () => {
  const list = 'tarvex.favorite.list.get'
  const reply = (...ids: number[]) => ({
    reply: { Data: { FavoriteList: ids.map(GoodsID => ({ GoodsID, GoodsAliasName: `肥料${GoodsID}` })) } }
  })
  const app = await openApp('/page-mall/favorite/favorite', { as: 'farmer', answers: { [list]: reply(1, 2) } })
  await app.see('肥料1')
  await app.open('/page-person/plan/plan')
  await app.answer(list, reply(2, 3))
  await app.page.goBack()
  await app.see('肥料3')
  expect(await rows(app).count()).toBe(2)
})

test('order list: a long list keeps its length and scroll position on return', async () => {
  const app = await openApp('/page-mall/order-list/order-list', { as: 'farmer' })
  const cards = app.screen.locator('.van-tab__panel:visible .order-card')
  const place = async () => [await cards.count(), await app.screen.evaluate(screen => screen.scrollTop)]
  for (const count of [10, 20, 26]) {
    await expect.poll(() => cards.count()).toBeGreaterThanOrEqual(count)
    await toEnd(app)
  }
  await cards.nth(12).scrollIntoViewIfNeeded()
  const left = await place()
  await app.open('/page-mall/coupon/coupon')
  await app.see('肥料专用')
  await app.page.goBack()
  await app.at('page-mall/order-list/order-list')
  await app.sent('tarvex.order.list.get', 6)
  await app.page.waitForLoadState('networkidle')
  expect(await place()).toEqual(left)
})

test('paged tabs: a refused list shows a single button to load it again', async () => {
  const action = 'tarvex.collect.task.list.get'
  const app = await openApp('/page-gather/gather-list/gather-list', {
    as: 'farmer',
    answers: { [action]: { reply: { ErrMsg: '服务繁忙' } } }
  })
  await app.see('服务繁忙')
  expect(
    await app.screen
      .getByText(/点击重试|重新加载/)
      .filter({ visible: true })
      .count()
  ).toBe(1)
  await app.answer(action, {})
  await app.tap('加载失败，点击重试')
  await rows(app).first().waitFor()
})

test('collection records: a search also applies to the next tab, and clearing it restores the first one', async () => {
  const action = 'tarvex.collect.record.list.get'
  const app = await openApp('/page-gather/gather-record/gather-record', { as: 'farmer' })
  await rows(app).first().waitFor()
  const all = await rows(app).count()
  const search = app.screen.getByPlaceholder('请输入任务编号/作物名称/病虫害名称')
  await search.fill('霜霉病')
  const done = app.screen.getByRole('tab', { name: '已完成' })
  await done.tap()
  await expect.poll(() => done.getAttribute('aria-selected')).toBe('true')
  await app.see(/任务编号 3004/)
  expect(await app.sent(action)).toMatchObject({ Keywords: '霜霉病', ShowCollectTaskStatusID: 2 })

  await search.tap()
  await app.screen.getByLabel('清空').tap()
  await app.screen.getByRole('tab', { name: '全部' }).tap()
  await expect.poll(() => rows(app).count()).toBe(all)
})
