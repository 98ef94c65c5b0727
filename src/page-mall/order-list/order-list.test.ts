import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const list = '/page-mall/order-list/order-list'
const card = (app: App, number: number) =>
  app.screen.locator('.van-tab__panel:visible .order-card').filter({ hasText: String(number) })
const tab = (app: App, name: string) => app.screen.getByRole('tab', { name }).click()

test('order list: a received order leaves "待收货" and can be reviewed under "全部"', async () => {
  const app = await openApp(`${list}?type=waitsign`, { as: 'farmer' })
  await card(app, 26120879).getByText('派件').waitFor()
  expect((await app.received('tarvex.order.list.get')).map(({ params }) => params.Search)).toEqual(['waitsign'])
  await app.answer('tarvex.order.confirm', { reply: { ErrMsg: '包裹还在路上' }, times: 1 })
  await card(app, 26120879).getByText('确认收货').click()
  await app.page.locator('.van-dialog__confirm').click()
  await app.see('包裹还在路上')
  await card(app, 26120879).getByText('确认收货').click()
  await app.page.locator('.van-dialog__confirm').click()
  await app.see('收货成功')
  await card(app, 26120879).waitFor({ state: 'detached' })
  await tab(app, '全部')
  await card(app, 26120879).getByText('评价').click()
  expect(await app.at('page-mall/comment-detail/comment-detail')).toEqual({
    type: 'add',
    CoreOrderID: '26120879',
    OrderGoodsID: '261208791'
  })
})

test('order list: a search applies to all tabs until it is cleared', async () => {
  const app = await openApp(list, { as: 'farmer' })
  await card(app, 26120900).waitFor()
  const field = app.screen.getByPlaceholder('请输入商品名称/订单编号')
  await field.fill('修枝剪')
  await field.press('Enter')
  await card(app, 26120900).waitFor({ state: 'detached' })
  await card(app, 26120893).waitFor()
  await tab(app, '待付款')
  await app.see('暂无订单')
  await field.tap()
  await app.screen.getByLabel('清空').tap()
  await card(app, 26120900).waitFor()
})

test('order list: each order has the buttons that fit its state', async () => {
  const order = (CoreOrderID: number, CoreOrderStatusID: number, ShowInvoice?: object) => ({
    CoreOrderDetail: { CoreOrderID, CoreOrderStatusID, PaymentAmount: '8.00' },
    CoreOrderStatus: '',
    GoodsCount: 1,
    CoreOrderGoodsDetail: [],
    IsCommented: 1,
    IsGroupBuy: 1,
    ShowInvoice
  })
  const invoice = { ShowInvoiceDetailBtn: 1, InvoiceApplyID: 5 }
  const List = [
    order(1, 2),
    order(2, 5, { ...invoice, InvoiceIDList: [31] }),
    order(3, 5, { ...invoice, InvoiceIDList: [31, 32] }),
    order(4, 5, invoice),
    order(5, 5, { ShowApplyInvoiceBtn: 1, CanApplyInvoice: 1, InvoiceAmount: '8.00' }),
    order(6, 5, { ShowApplyInvoiceBtn: 1, CanApplyInvoice: 0, CanNotApplyInvoiceReason: '已超过期限' }),
    { ...order(7, 5), IsCommented: undefined, CoreOrderDetail: { ...order(7, 5).CoreOrderDetail, IsCommented: '0' } }
  ]
  const app = await openApp(list, { as: 'farmer', answers: { 'tarvex.order.list.get': { reply: { Data: { List } } } } })
  await card(app, 1).getByText('应付').waitFor()
  for (const [number, button, route, query] of [
    [1, '去支付', 'page-mall/pay-order/pay-order', { CoreOrderID: '1', goodDetailType: '2' }],
    [2, '查看发票', 'page-invoice/invoice-detail/invoice-detail', { invoiceID: '31' }],
    [3, '查看发票', 'page-invoice/invoice-multiple/invoice-multiple', { CoreOrderID: '3' }],
    [
      4,
      '查看发票',
      'page-invoice/invoice-detail/invoice-detail',
      { CoreOrderID: '4', pageType: 'order', InvoiceApplyID: '5' }
    ],
    [5, '申请开票', 'page-invoice/invoice-create/invoice-create', { CoreOrderStr: '5', totalCost: '8.00' }]
  ] as const) {
    await app.screen
      .locator('.order-card')
      .nth(number - 1)
      .getByText(button)
      .click()
    expect([number, await app.at(route)]).toEqual([number, query])
    await app.page.goBack()
    await app.at('page-mall/order-list/order-list')
  }
  await app.screen.locator('.order-card').nth(5).getByText('申请开票').click()
  await app.see('已超过期限')
  expect(await app.screen.getByText('评价').count()).toBe(1)
})

test.each([
  ['waitsign', 0],
  ['all', 1]
])(
  'order list (%s): an order received while the list is loading does not return to its old state',
  async (type, cards) => {
    const orders = 'tarvex.order.list.get'
    const app = await openApp(`${list}?type=${type}`, { as: 'farmer' })
    await card(app, 26120879).getByText('查看详情').click()
    const waiting = { CoreOrderDetail: { CoreOrderID: 26120879, CoreOrderStatusID: 4 }, GoodsCount: 1 }
    await app.answer(orders, { delay: 'held', times: 1, reply: { Data: { List: [waiting] } } })
    await app.page.goBack()
    await app.sent(orders, 2)
    await card(app, 26120879).getByText('确认收货').click()
    await app.page.locator('.van-dialog__confirm').click()
    await app.see('收货成功')
    await app.release(orders)
    await app.page.waitForTimeout(300)
    expect(await card(app, 26120879).count()).toBe(cards)
    expect(await card(app, 26120879).getByText('确认收货').count()).toBe(0)
  }
)
