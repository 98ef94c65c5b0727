import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'

const write = async (app: App, text: string) => {
  await app.screen.getByLabel('消息').fill(text)
  await app.tap('发送')
}
const rows = (app: App) => app.screen.locator('.bubble')

test('a farmer asks about his order, sees where the parcel is, and judges the service when it ends', async () => {
  const app = await openApp('/page-mall/order-detail/order-detail?CoreOrderID=26120879', { as: 'farmer', messaging: true })
  await app.tap('联系客服')
  await app.at('page-exchange/session/session')
  await app.see('订单编号：26120879（待收货）')
  await app.tap('发送订单')
  expect(await app.sent('tarvex.consult.send.card')).toMatchObject({ CustomerID: 1001, ConsultCustomerID: 1001, CardType: 'CoreOrder', CoreOrderID: 26120879, GoodsID: '', WorkOrderID: '' })
  await app.gone('发送订单')
  await expect.poll(() => rows(app).last().textContent()).toContain('订单号：26120879')
  await app.see('未读')
  // The staff read it, and answer.
  await app.gone('未读')
  await app.see('包裹在路上了，点开可以看到哪里了。')
  await rows(app).last().getByText('去查看').click()
  expect(await app.at('page-mall/logistics-log/logistics-log')).toEqual({ CoreOrderID: '26120879' })
  await app.page.goBack()
  await app.at('page-exchange/session/session')

  await app.screen.getByLabel('更多').click()
  await pickPictures(app, [9], '相册')
  await expect.poll(() => app.screen.locator('.bubble.picture').count()).toBe(1)
  await write(app, '没事了，再见')
  await app.see('请对本次咨询进行评价')
  await app.tap('提交')
  await app.see('请对客服进行打分')
  for (const item of await app.page.locator('.van-rate').all()) await item.locator('.van-rate__item').nth(4).click()
  await app.tap('提交')
  await app.see('评价成功')
  await expect.poll(() => app.screen.getByText('查看评价').count()).toBe(2)
})
