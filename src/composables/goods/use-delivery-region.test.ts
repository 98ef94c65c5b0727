import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('delivery region: without addresses, the stock is loaded again once the position is known', async () => {
  const locate = 'tarvex.location.regeo.get'
  const app = await openApp('/page-module/product-detail/product-detail?GoodsID=50901', {
    as: 'newcomer',
    position: { longitude: 118.8, latitude: 36.9 },
    permissions: ['geolocation'],
    answers: { [locate]: { delay: 'held' } }
  })
  await app.see('已选')
  await app.sent('tarvex.goods.stock.get')
  expect(await app.screen.getByText('送至').count()).toBe(0)
  await app.release(locate)
  await app.see('送至')
  expect(await app.sent('tarvex.goods.stock.get', 2)).toMatchObject({ CountyID: 370783 })
})

test('delivery region: without a position, the cart uses the default address', async () => {
  const app = await openApp('/page-mall/shopcart/shopcart', {
    as: 'farmer',
    answers: { 'tarvex.location.regeo.get': { reply: { ErrMsg: '定位失败' } } }
  })
  expect(await app.sent('tarvex.cart.list.get')).toMatchObject({ CountyID: 370783 })
})
