import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('product video: opens a promotion of the item, and buys the product in another size', async () => {
  const app = await openApp('/page-share/video-Introduction/video-Introduction?GoodsID=52801', {
    as: 'farmer',
    size: { width: 360, height: 640 }
  })
  const shown = app.screen.locator(':not([inert]) > article')
  await shown.getByText('满赠').click()
  await app.tap('满300元任选两样')
  expect(await app.at('page-module/promotion-second-page/promotion-second-page')).toMatchObject({
    promotionID: '302',
    GoodsID: '52801'
  })
  await app.screen.getByLabel('返回').click()

  await shown.getByText('立即购买').click()
  const sheet = app.screen.locator('.goods-detail')
  await sheet.getByText('大量元素水溶肥').first().waitFor()
  expect(await sheet.boundingBox()).toMatchObject({ x: 0, width: 360 })
  await sheet.locator('.goods-bar').getByText('立即购买').click()
  await app.tap('20kg')
  await app.see('￥168.00')
  await app.screen.getByRole('button', { name: '增加' }).click()
  await app.screen.locator('.popup .popup').getByRole('button', { name: '立即购买' }).click()
  await app.at('page-mall/creat-order/creat-order')
  expect(await app.sent('tarvex.cart.info.add')).toMatchObject({ GoodsID: 52803, Count: 2, BuyNow: 1 })
  await app.see('20kg')
  await app.see('× 2')
})
