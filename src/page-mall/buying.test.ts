import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test('buying: find an item by its category, order and pay it, and mark the parcel as received', async () => {
  const app = await openApp('/page-mall/product-type/product-type', { as: 'farmer' })
  await app.tap('肥料农具')
  await app.tap('尿素')
  await app.at('page-mall/product-list/product-list')
  await app.tap('尿素 总氮46%')
  await app.at('page-module/product-detail/product-detail')
  await app.tap('立即购买')
  await app.screen.locator('.popup').getByText('立即购买').click()

  await app.at('page-mall/creat-order/creat-order')
  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')
  await app.tap('微信支付')
  await app.tap('支付成功')
  await app.at('page-mall/payment-success/payment-success')
  await app.tap('查看订单')
  const { CoreOrderID } = await app.at('page-mall/order-detail/order-detail')
  await app.see('待发货')

  await app.control({ send: Number(CoreOrderID) })
  await app.open('/page-mall/order-list/order-list?type=waitsign')
  const card = app.screen.locator('.van-tab__panel:visible .order-card').filter({ hasText: CoreOrderID })
  await card.getByText('确认收货').click()
  await app.page.locator('.van-dialog__confirm').click()
  await app.see('收货成功')
  await card.waitFor({ state: 'detached' })
  await app.screen.getByRole('tab', { name: '已完成' }).click()
  await card.getByText('尿素 总氮46%').waitFor()
  expect(await app.received('tarvex.ordercreate.goods.add')).toHaveLength(1)
})
