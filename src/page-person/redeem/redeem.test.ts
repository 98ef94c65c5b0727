import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const order = 'tarvex.score.order.add'

test('points shop: a farmer orders gloves with an SMS code, and the points are deducted', async () => {
  const app = await openApp('page-person/redeem/redeem', { as: 'farmer' })
  await app.see('充电式修枝剪')
  await app.screen.getByRole('switch').click()
  await app.gone('充电式修枝剪')
  expect(await app.sent('tarvex.score.goods.list.get', 2)).toMatchObject({ MaxScoreAmount: 326 })
  await app.finger([200, 400], [200, 650])
  await app.sent('tarvex.score.goods.list.get', 3)

  await app.screen.locator('.product', { hasText: '帆布劳保手套' }).getByLabel('加入购物车').click()
  const popup = app.screen.getByRole('dialog')
  await popup.getByLabel('数量').fill('50')
  await popup.getByLabel('数量').blur()
  expect(await popup.getByLabel('数量').inputValue()).toBe('5')
  await app.see('当前账户积分最多兑换5件')
  await app.tap('立即兑换')
  expect(await app.at('page-person/redeem/creat-order-redeem')).toEqual({ GoodsID: '55901', GoodsCount: '5' })

  await app.tap('确认兑换')
  await app.tap('获取验证码')
  await app.see('已发送')
  await app.screen.getByPlaceholder('请输入验证码').fill(String(await app.control({ sentCode: '13800000001' })))
  await app.screen.locator('.popup').getByText('确定', { exact: true }).click()
  expect(await app.at('page-mall/payment-success/payment-success')).toMatchObject({
    ScoreUseAmount: '300',
    pageType: 'points'
  })
  expect((await app.received(order)).length).toBe(1)
  await app.open('page-person/point-account/point-account')
  await app.see('-300')
  await app.page.goBack()
  await app.page.goBack()
  await app.at('page-person/redeem/redeem')
  // Goods that the remaining points cannot pay are hidden.
  expect(await app.sent('tarvex.score.goods.list.get', 4)).toMatchObject({ MaxScoreAmount: 26 })
  await app.gone('帆布劳保手套')
})

test('points shop: a failed load offers a retry and does not say "暂无商品"', async () => {
  const app = await openApp('page-person/redeem/redeem', { as: 'farmer' })
  await app.see('充电式修枝剪')
  await app.answer('tarvex.score.goods.list.get', { fault: 'broken' })
  await app.screen.getByRole('tab').nth(1).click()
  await app.see('加载失败，点击重试')
  expect(await app.screen.getByText('暂无商品').count()).toBe(0)
})

test('points order: uses the address chosen last, in the shop or in an order', async () => {
  const region = {
    ProvinceID: 370000,
    ProvinceName: '山东省',
    CityID: 370700,
    CityName: '潍坊市',
    CountyID: 370783,
    CountyName: '寿光市'
  }
  const address = (AddressID: number, RealName: string) => ({
    ...region,
    AddressID,
    RealName,
    Address: `${RealName}家`,
    OnlyAddress: `${RealName}家`,
    IsDefault: 0
  })
  const app = await openApp('page-person/redeem/redeem', {
    as: 'farmer',
    answers: {
      'tarvex.address.list.get': { reply: { Data: { AddressList: [address(1, '王大山'), address(2, '王小海')] } } }
    }
  })
  const redeem = async () => {
    await app.screen.locator('.product', { hasText: '帆布劳保手套' }).getByLabel('加入购物车').click()
    await app.tap('立即兑换')
  }
  await redeem()
  await app.see('请先选择收货地址')
  await app.page.locator('.van-dialog__confirm').click()
  await app.screen.getByText('王小海', { exact: true }).click()
  await app.tap('立即兑换')
  await app.at('page-person/redeem/creat-order-redeem')
  await app.tap('王小海家')
  await app.screen.getByText('王大山', { exact: true }).click()
  await app.see('王大山家')
  await app.page.goBack()
  await app.see('积分账户')
  await redeem()
  await app.at('page-person/redeem/creat-order-redeem')
  await app.see('王大山家')
})

test.each([
  ['freight', { DeliveryAmount: '0.01', ScorePaymentAmount: 10 }, '该积分商品有运费，请联系客服处理'],
  ['too few points', { DeliveryAmount: '0.00', ScorePaymentAmount: 500 }, '当前账户积分不够兑换此商品'],
  [
    'too little stock',
    {
      DeliveryAmount: '0.00',
      ScorePaymentAmount: 10,
      GoodsDetail: { GoodsCount: 9999, GoodsAliasName: '手套', GoodsAttributeList: [] }
    },
    '商品库存不足'
  ]
])('points order: refused with a message (%s)', async (_name, quote, message) => {
  const app = await openApp('page-person/redeem/creat-order-redeem?GoodsID=55901&GoodsCount=1', {
    as: 'farmer',
    answers: {
      'tarvex.score.settlement.get': {
        reply: {
          Data: {
            GoodsDetail: { GoodsCount: 1, GoodsAliasName: '手套', GoodsAttributeList: [] },
            CanDelivery: 1,
            ScoreUsableAmount: 326,
            ...quote
          }
        }
      }
    }
  })
  await app.tap('确认兑换')
  await app.see(message)
  expect(await app.received(order)).toEqual([])
})

test('points orders: have their own list, where a delivery can be confirmed', async () => {
  const app = await openApp('page-person/redeem/redeem-order?type=waitsign', { as: 'farmer' })
  const card = app.screen.locator('.van-tab__panel:visible .order-card')
  await card.getByText('合计：200积分').waitFor()
  await card.getByText('确认收货').click()
  await app.page.locator('.van-dialog__confirm').click()
  await app.see('暂无订单')
  await app.screen.getByRole('tab', { name: '全部' }).click()
  await card.nth(1).waitFor()
  expect(await card.locator('.sum').allInnerTexts()).toEqual(['共12件商品 合计：150积分', '共1件商品 合计：200积分'])
  expect(await card.locator('header b').allInnerTexts()).toEqual(['待发货', '已完成'])
  await card.nth(1).getByText('查看详情').click()
  expect(await app.at('page-mall/order-detail/order-detail')).toMatchObject({ pageType: 'points' })
})

test('points shop: a chosen county is enough to open the order without a default address', async () => {
  const AddressList = [{ AddressID: 1, RealName: '王大山', Address: '寿光市', CountyID: 370783, IsDefault: 0 }]
  const app = await openApp('page-person/redeem/redeem', {
    as: 'farmer',
    answers: { 'tarvex.address.list.get': { reply: { Data: { AddressList } } } }
  })
  await app.call('/src/store.ts', 'setState', 'adressRecordInfo', { CountyID: 370783, Address: '山东省潍坊市寿光市' })
  await app.screen.locator('.product', { hasText: '帆布劳保手套' }).getByLabel('加入购物车').click()
  const only = app.screen.getByRole('dialog').getByText('一副')
  await only.click()
  await app.see('请选择规格')
  await only.click()
  expect(await app.sent('tarvex.clicklist.attr.get', 2)).toMatchObject({
    ModelAttributeID: [],
    ModelAttributeValue: ['一副']
  })
  await app.tap('立即兑换')
  await app.at('page-person/redeem/creat-order-redeem')
})

test('points shop: a tap loads the attributes again if they were refused', async () => {
  const app = await openApp('page-person/redeem/redeem', {
    as: 'farmer',
    answers: { 'tarvex.attrlist.goods.get': { reply: { ErrMsg: '服务繁忙' }, times: 1 } }
  })
  await app.screen.locator('.product', { hasText: '帆布劳保手套' }).getByLabel('加入购物车').click()
  await app.see('服务繁忙')
  await app.tap('立即兑换')
  await app.see('一副')
  await app.tap('立即兑换')
  await app.at('page-person/redeem/creat-order-redeem')
})

test('points shop: a sold-out colour has the count 0, and a late reply keeps the count that has been set', async () => {
  const AccountDetail = { ScoreUsableAmount: 900 }
  const app = await openApp('page-person/redeem/redeem', {
    as: 'farmer',
    answers: { 'tarvex.account.detail.get': { reply: { Data: { AccountDetail } } } }
  })
  await app.screen.locator('.product', { hasText: 'SK5修枝剪' }).getByLabel('加入购物车').click()
  const popup = app.screen.getByRole('dialog')
  const count = () => popup.getByLabel('数量').inputValue()
  await popup.getByText('绿色').click()
  await app.see('暂时缺货')
  expect(await count()).toBe('0')
  await popup.getByText('红色').click()
  await expect.poll(count).toBe('1')
  await popup.getByText('红色').click()
  await app.see('请选择颜色')
  await app.answer('tarvex.clicklist.attr.get', { delay: 'held', times: 1 })
  await popup.getByText('红色').click()
  await popup.getByLabel('增加').click()
  await app.release('tarvex.clicklist.attr.get')
  await app.tap('立即兑换')
  expect(await app.at('page-person/redeem/creat-order-redeem')).toMatchObject({ GoodsCount: '2' })
})

test('points history: identical entries are all listed', async () => {
  const movement = { Memo: '签到', Amount: 5, AddTime: '2026-03-01 08:00:00', BalanceAmount: 10 }
  const app = await openApp('page-person/point-detail/point-detail', {
    as: 'farmer',
    answers: {
      'tarvex.transaction.list.get': { reply: { Data: { TransactionList: [movement, movement] } }, times: 1 }
    }
  })
  await app.see('签到')
  expect(await app.screen.getByText('签到').filter({ visible: true }).count()).toBe(2)
})
