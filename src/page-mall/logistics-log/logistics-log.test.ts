import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('logistics: the first of three parcels shows all its stops, and a tap opens another one', async () => {
  const app = await openApp('/page-mall/logistics-log/logistics-log?CoreOrderID=26120879', { as: 'farmer' })
  await app.see('当前订单已拆分成3个包裹，1个已发出')
  await app.see(/转运中心】已揽收/)
  await app.screen.getByRole('button', { name: '已签收' }).click()
  await app.screen
    .getByText(/转运中心】已揽收/)
    .nth(1)
    .waitFor()
})

test('logistics: a parcel that has just been sent has no stops yet', async () => {
  const app = await openApp('/page-mall/order-detail/order-detail?CoreOrderID=26120893', { as: 'farmer' })
  await app.see('待发货')
  await app.control({ send: 26120893 })
  await app.open('/page-mall/logistics-log/logistics-log?CoreOrderID=26120893')
  await app.see('商家已发货，等待揽收')
  expect(await app.screen.getByText(/派件|转运中心/).count()).toBe(0)
})
