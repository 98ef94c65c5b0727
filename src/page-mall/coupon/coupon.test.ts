import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('coupons: one received in the coupon centre is listed and leads to its items', async () => {
  const app = await openApp('/page-mall/coupon/coupon', { as: 'farmer' })
  await app.see('肥料专用')
  await app.tap('领券中心')
  const offer = app.screen.getByRole('listitem').filter({ hasText: '种子专用' })
  await offer.getByText('立即领取').click()
  await app.see('成功领取优惠券')
  await offer.getByText('去使用').waitFor()
  await app.page.goBack()
  await app.screen.getByRole('listitem').filter({ hasText: '种子专用' }).getByText('去使用').click()
  await app.at('page-mall/product-list/product-list')
  expect((await app.sent('tarvex.showcategorygoods.list.get')).GoodsID).toContain(50101)
})

test('coupon code: a toast confirms it, also when the tab "已使用" is open', async () => {
  const app = await openApp('/page-mall/coupon/coupon', { as: 'farmer' })
  await app.screen.getByRole('tab', { name: '已使用' }).click()
  await app.page.evaluate(() => {
    const pen = CanvasRenderingContext2D.prototype
    const { fillText } = pen
    pen.fillText = function (sign, ...place) {
      document.body.dataset.drawn = (document.body.dataset.drawn ?? '') + sign
      fillText.call(this, sign, ...place)
    }
  })
  await app.tap('兑换优惠券')
  await app.screen.getByPlaceholder('请输入优惠券兑换码').fill('FENGSHOU2026')
  const drawn = await app.page.evaluate(() => document.body.dataset.drawn ?? '')
  await app.screen.getByPlaceholder('请输入图片验证码').fill(drawn)
  await app.screen.getByRole('button', { name: '兑换优惠券' }).click()
  await app.at('page-mall/coupon/coupon')
  await app.see('兑换成功')
})

test('coupon code: nothing is sent without a code or with a wrong captcha', async () => {
  const app = await openApp('/page-mall/coupon-exchange/coupon-exchange', { as: 'farmer' })
  const redeem = app.screen.getByRole('button', { name: '兑换优惠券' })
  // The style of the buttons beside a text box does not apply to this button.
  expect(await redeem.evaluate(button => getComputedStyle(button).color)).toBe('rgb(255, 255, 255)')
  await redeem.click()
  await app.see('请填写兑换码')
  await app.screen.getByPlaceholder('请输入优惠券兑换码').fill('FENGSHOU2026')
  await app.screen.getByPlaceholder('请输入图片验证码').fill('0')
  await redeem.click()
  await app.see('图形验证码错误')
  expect(await app.received('tarvex.coupon.exchange')).toEqual([])
})
