import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('a member without addresses sees what reaches him as soon as the phone knows where he is', async () => {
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

test('on a phone that does not know where it is, the cart is priced for the default address', async () => {
  const app = await openApp('/page-mall/shopcart/shopcart', {
    as: 'farmer',
    answers: { 'tarvex.location.regeo.get': { reply: { ErrMsg: '定位失败' } } }
  })
  expect(await app.sent('tarvex.cart.list.get')).toMatchObject({ CountyID: 370783 })
})
