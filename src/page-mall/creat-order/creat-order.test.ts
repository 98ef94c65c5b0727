import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const cart = 'page-mall/shopcart/shopcart'
const confirmation = '/page-mall/creat-order/creat-order?goods=1000,1010&detailType=shopcart'
const due = (app: App) => app.screen.locator('.foot-bar .price-view').innerText()
const order = 'tarvex.ordercreate.goods.add'
const confirm = (app: App) => app.screen.locator('.popup').getByText('确定', { exact: true }).click()
const dialogButton = (app: App) => app.page.locator('.van-dialog__confirm').click()

test('checkout: coupon, points and balance reduce the price, and the order is created once', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  await app.see('还差13.60元')
  await app.screen.getByRole('checkbox', { name: 'SK5修枝剪' }).click()
  await app.see('结算(3)')
  await app.tap('结算(3)')
  await app.at('page-mall/creat-order/creat-order')
  await expect.poll(() => due(app)).toContain('148')
  expect(await app.sent('tarvex.account.info.get')).toMatchObject({
    CartGoodsIDList: [],
    CountyID: 370783,
    HasModifyCoupon: 0
  })

  await app.tap('优惠券')
  await app.screen.getByRole('checkbox', { name: '使用' }).first().click()
  await expect.poll(() => due(app)).toContain('158')
  await confirm(app)

  await app.tap('积分')
  await app.screen.getByRole('textbox', { name: '使用积分' }).fill('')
  await confirm(app)
  await app.tap(/共\s0\s个/)
  await app.screen.getByRole('textbox', { name: '使用积分' }).fill('5000')
  await app.screen.getByRole('textbox', { name: '使用积分' }).blur()
  await app.see('最多可使用 326 个积分')
  await dialogButton(app)
  await confirm(app)
  await app.see('-￥32.60')
  await app.tap('账户余额')
  await app.screen.locator('.popup').getByText('使用余额', { exact: true }).click()
  await app.see('剩余应付金额￥ 0.00')
  await app.screen.getByRole('textbox', { name: '使用余额' }).fill('25.5')
  await confirm(app)
  await app.see('-￥25.50')
  await expect.poll(() => due(app)).toBe('￥100.03')

  await app.tap('去支付')
  await confirm(app)
  await app.see('请先获取验证码')
  await app.tap('获取验证码')
  await app.see('已发送')
  await app.screen.getByPlaceholder('请输入验证码').fill(String(await app.control({ sentCode: '13800000001' })))
  await confirm(app)
  const { CoreOrderID } = await app.at('page-mall/pay-order/pay-order')
  expect(await app.sent(order)).toMatchObject({
    Score: 326,
    Amount: '25.50',
    CouponCodeID: 0,
    AddressID: 1,
    IsApplyInvoice: 0
  })

  await app.tap('微信支付')
  await app.tap('支付成功')
  expect(await app.at('page-mall/payment-success/payment-success')).toMatchObject({ CoreOrderID, goodDetailType: '' })
  expect((await app.received(order)).length).toBe(1)
  await app.open(cart)
  await app.gone('SK5修枝剪')
})

test('checkout: an order with gifts, a package and discounted items costs what the checkout shows', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  const offer = (name: string) => app.screen.locator('.slave-row', { hasText: name }).getByRole('checkbox')
  await app.see('还差13.60元')
  await app.screen.getByRole('checkbox', { name: '全选' }).click()
  await app.see('结算(10)')
  // Adding an item that was unselected selects it again, and the cart then qualifies for a gift.
  await app.screen.getByRole('checkbox', { name: '大量元素水溶肥' }).click()
  await app.see('结算(9)')
  await app.screen.getByText('满100元任选赠品').locator('..').locator('..').getByText('去凑单').click()
  await app.screen.locator('.row', { hasText: '大量元素水溶肥' }).first().getByLabel('加入购物车').click()
  await app.see('添加成功')
  await app.page.goBack()
  await app.tap('选择赠品')
  await offer('园艺锹').click()
  await app.tap('确定')
  await app.see('更换赠品')
  await app.tap('去换购')
  await offer('劳保手套').click()
  await app.tap('确定')
  await app.see('已选换购商品')
  await app.tap('结算(10)')

  // The chosen gifts reach the checkout, also after a reload.
  await app.tap('更换赠品')
  await app.at('page-module/promotion-second-page/promotion-second-page')
  await app.page.reload()
  await offer('园艺锹').click()
  await offer('劳保手套').click()
  await app.tap('确定')
  await app.at('page-mall/creat-order/creat-order')
  for (const text of ['已选换购商品（可选1件）', '买1赠1，赠品随货发出', '套装价']) await app.see(text)
  await app.gone('园艺锹')
  await app.tap('积分')
  await app.screen.getByRole('textbox', { name: '使用积分' }).fill('100')
  await confirm(app)
  await app.see('共 100 个')
  // 469.63 - 10 (coupon) - 10 (points) - 164.20 (the whole balance)
  await expect.poll(() => due(app)).toBe('￥285.43')
  await app.tap('去支付')
  await app.tap('获取验证码')
  await app.see('已发送')
  await app.screen.getByPlaceholder('请输入验证码').fill(String(await app.control({ sentCode: '13800000001' })))
  await confirm(app)
  const { CoreOrderID } = await app.at('page-mall/pay-order/pay-order')
  await app.open(`/page-mall/order-detail/order-detail?CoreOrderID=${CoreOrderID}`)
  for (const amount of ['-￥5.76', '-￥164.20', /285\.43/]) await app.see(amount)
  // An item that is no longer sold was selected too. It is not ordered and stays in the cart.
  await app.open(cart)
  await app.see('园艺锹 旧款清仓')
  await app.gone('大量元素水溶肥 平衡型')
})

const orders = 'tarvex.order.list.get'

test('checkout: an order whose reply was lost is found; one that never arrived can be sent again', async () => {
  const app = await openApp(confirmation, { as: 'farmer', answers: { [order]: { fault: 'broken', times: 1 } } })
  await app.tap('去支付')
  await app.see('网络中断，生成订单没有成功，请重试')
  await app.answer(order, { fault: 'lost', times: 1 })
  await app.tap('去支付')
  const { CoreOrderID } = await app.at('page-mall/pay-order/pay-order')
  expect((await app.received(order)).length).toBe(2)
  await app.open(`/page-mall/order-detail/order-detail?CoreOrderID=${CoreOrderID}`)
  await app.see('待付款')
})

test('checkout: an order that arrives after a network error is reported before the user creates another', async () => {
  const app = await openApp(cart, { as: 'farmer', answers: { [order]: { fault: 'broken', times: 1 } } })
  await app.open(confirmation)
  await app.tap('去支付')
  await app.see('网络中断，生成订单没有成功，请重试')
  const { Sign: _sign, ...sent } = await app.sent(order)
  await app.answer(orders, { delay: 'held', times: 1 })
  await app.page.goBack()
  await app.at(cart)
  await app.open(confirmation)
  await app.tap('去支付')
  await app.see('上一个订单正在生成，请稍候')
  await app.call('/src/api/orders/checkout.ts', 'addGoodsOrder', sent)
  await app.release(orders)
  await app.see('刚才的订单已经生成，还没有付款。')
  await app.tap('查看订单')
  await app.at('page-mall/order-list/order-list')
})

test('checkout: another order created after a network error is not taken for the missing one', async () => {
  const app = await openApp(confirmation, { as: 'farmer', answers: { [order]: { fault: 'broken', times: 1 } } })
  await app.tap('去支付')
  await app.see('网络中断，生成订单没有成功，请重试')
  const both = await due(app)
  await app.open('/page-mall/creat-order/creat-order?goods=1010&detailType=立即购买')
  await expect.poll(() => due(app)).not.toBe(both)
  await app.tap('去支付')
  const other = await app.at('page-mall/pay-order/pay-order')
  await app.page.goBack()
  await app.at('page-mall/creat-order/creat-order')
  await expect.poll(() => due(app)).not.toBe(both)
  await app.tap('去支付')
  expect((await app.at('page-mall/pay-order/pay-order')).CoreOrderID).not.toBe(other.CoreOrderID)
})

test('checkout: if a lost order cannot be looked up, a message leads to the order list', async () => {
  const app = await openApp(confirmation, {
    as: 'farmer',
    answers: { [order]: { fault: 'lost' }, [orders]: { fault: 'broken' } }
  })
  await app.tap('去支付')
  await app.see('订单可能已经生成')
  await dialogButton(app)
  await app.at('page-mall/order-list/order-list')
  expect((await app.received(order)).length).toBe(1)
})

test('checkout: leaving while the order is being created shows the result on the next screen and updates the cart', async () => {
  const app = await openApp(cart, { as: 'farmer', answers: { [order]: { delay: 'held', times: 1 } } })
  await app.see('SK5修枝剪')
  await app.screen.getByRole('checkbox', { name: 'SK5修枝剪' }).click()
  await app.tap('结算(3)')
  await app.tap('去支付')
  await app.sent(order)
  await app.page.goBack()
  await app.at(cart)
  await app.release(order)
  await app.see('刚才的订单已经生成，还没有付款。')
  await app.gone('SK5修枝剪')
  expect(await app.received('tarvex.coreorder.paying.get')).toEqual([])
  await app.tap('查看订单')
  await app.at('page-mall/order-list/order-list')
})

test('checkout: a reply lost after leaving shows a message that leads to the order list', async () => {
  const app = await openApp(cart, {
    as: 'farmer',
    answers: { [order]: { delay: 'held', fault: 'broken', times: 1 }, [orders]: { fault: 'broken', times: 2 } }
  })
  await app.open(confirmation)
  await app.tap('去支付')
  await app.sent(order)
  await app.page.goBack()
  await app.at(cart)
  await app.control({ release: order })
  await app.see('订单可能已经生成')
  await app.tap('查看订单')
  await app.at('page-mall/order-list/order-list')
})

test('checkout: points that are in the price need the SMS code, also if the reply to their choice was lost', async () => {
  const app = await openApp(confirmation, { as: 'farmer' })
  async function choose(asset: string, choice: string): Promise<void> {
    await app.tap(asset)
    await app.screen.locator('.popup').getByText(choice).click()
    await confirm(app)
  }
  for (const [asset, choice] of [
    ['账户余额', '暂不使用余额'],
    ['积分', '暂不使用积分']
  ] as const) {
    await choose(asset, choice)
    await app.gone(choice)
  }
  await app.answer('tarvex.cart.usevirtualassets', { fault: 'lost', times: 1 })
  await choose('积分', '，使用积分')
  await app.see('未连接到服务器')
  await app.screen.locator('.popup').getByLabel('关闭').click()
  await app.open('/page-person/follow/follow')
  await app.page.goBack()
  await expect.poll(() => due(app)).toBe('￥76.53')
  await app.tap('去支付')
  await app.see('获取验证码')
  expect(await app.received(order)).toEqual([])
})

test.each([
  ['GoodsID_6_Stock_Is_Null', '返回购物车', cart],
  ['Birthday_Is_Error', '我知道了', 'page-mall/creat-order/creat-order']
])('checkout: an order refused with %s offers "%s"', async (Reason, button, route) => {
  const app = await openApp(confirmation, {
    as: 'farmer',
    answers: { [order]: { reply: { Status: 'Failed', Reason, ErrMsg: '不能购买' } } }
  })
  await app.tap('去支付')
  await app.see('不能购买')
  await app.tap(button)
  await app.at(route)
})

test('checkout: several taps while the price is loading show the message about missing gifts once', async () => {
  const price = 'tarvex.account.info.get'
  const app = await openApp(confirmation, { as: 'farmer' })
  await expect.poll(() => due(app)).toContain('109')
  await app.answer(price, {
    delay: 'held',
    reply: { Data: { TotalAmount: '109.90', CanDelivery: 1, fullGiftNeedSelectGift: 1 } },
    times: 1
  })
  await app.tap('优惠券')
  await app.screen.getByRole('checkbox', { name: '使用' }).first().click()
  await confirm(app)
  for (let tap = 0; tap < 3; tap++) await app.screen.getByText('去支付').click({ force: true })
  await app.release(price)
  await app.see('已满足满赠促销条件，请选择赠品后再去结算')
  await dialogButton(app)
  await app.gone('已满足满赠促销条件，请选择赠品后再去结算')
})

test('checkout: a package without enough stock stops the order with a message', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  await app.call('/src/api/orders/cart.ts', 'setCartGoodsCount', { PackageID: 71, CartGoodsID: 1090, Count: 99999 })
  await app.open('/page-mall/creat-order/creat-order?goods=1000,1090')
  await app.see('库存不足')
  await app.tap('去支付')
  await app.see('套装库存不足或已下架')
})

test('checkout: the late price of an older choice is ignored, and paying waits for the newest price', async () => {
  const price = 'tarvex.account.info.get'
  const app = await openApp(confirmation, { as: 'farmer' })
  await expect.poll(() => due(app)).toContain('109')
  const coupon = app.screen.getByRole('checkbox', { name: '使用' }).first()
  await app.answer(price, { delay: 'held', times: 1 })
  await app.tap('优惠券')
  await coupon.click()
  await app.sent(price, 2)
  await coupon.click()
  await app.sent(price, 3)
  // The late price without the coupon is ignored.
  await app.release(price)
  await app.answer(price, { delay: 'held', times: 1 })
  await coupon.click()
  await confirm(app)
  await app.tap('去支付')
  await app.see('加载中')
  expect(await app.received(order)).toEqual([])
  await app.release(price)
  expect(await app.sent(order)).toMatchObject({ CouponCodeID: 0 })
})

test('checkout: a verified user can pay before the real-name status has been loaded', async () => {
  const identity = 'tarvex.identification.detail.get'
  const app = await openApp(confirmation, {
    as: 'farmer',
    answers: {
      'tarvex.account.info.get': {
        reply: { Data: { IdentificationRankID: 2, CanDelivery: 1, TotalAmount: '100.00', NeedPayAmount: '100.00' } }
      },
      [identity]: { delay: 'held', times: 1 }
    }
  })
  await app.tap('去支付')
  await app.sent(order)
})

test('checkout: the value of a coupon comes from the coupon, and an unverified user is sent to the real-name check', async () => {
  const app = await openApp(confirmation, {
    as: 'farmer',
    answers: {
      'tarvex.account.info.get': {
        reply: {
          Data: {
            IdentificationRankID: '2',
            CanDelivery: '1',
            TotalAmount: '100.00',
            NeedPayAmount: '70.00',
            IsEnableScorePay: '0',
            IsEnableBalancePay: '0',
            CouponCodeList: [
              { CouponCodeID: '7', IsChecked: '1', FaceValue: '30.00', CouponType: '满减券', CouponScope: '全部商品' }
            ]
          }
        }
      },
      'tarvex.identification.detail.get': { reply: { Data: {} } }
    }
  })
  await app.see('-￥30.00')
  await app.tap('去支付')
  await app.see('购买农药商品需满18周岁并实名认证')
  await dialogButton(app)
  await app.at('page-person/identify/identify')
  expect(await app.received(order)).toEqual([])
})

test('checkout: a chosen gift that cannot be delivered to the region says so', async () => {
  const gift = { GoodsID: 5, IsChecked: '1', CanDelivery: '0', IsEnough: '1', GoodsDetail: { GoodsAliasName: '手套' } }
  const fullGiftList = [{ PromotionID: 1, GoodsList: [], SlaveGoodsList: [gift] }]
  const reply = { Data: { CanDelivery: 1, TotalAmount: '100.00', NeedPayAmount: '100.00', fullGiftList } }
  const app = await openApp(confirmation, { as: 'farmer', answers: { 'tarvex.account.info.get': { reply } } })
  await app.see('该区域无库存')
})
