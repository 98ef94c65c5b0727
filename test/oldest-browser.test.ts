import { expect, test } from 'vitest'
import { openApp } from './app'
import { pickPictures } from './pictures'
import { typeSmsCode } from './sms'

test('oldest supported browser: sign in, order, send a photo and a voice message', async () => {
  const app = await openApp('/page-person/login/login-code/login-code', {
    phone: 'web',
    isOldest: true,
    permissions: ['microphone']
  })
  expect(await app.page.evaluate("'OffscreenCanvas' in window || 'timeout' in AbortSignal")).toBe(false)
  await app.screen.getByPlaceholder('请输入手机号').fill('13800000001')
  await typeSmsCode(app, '13800000001')
  await app.screen.getByLabel('我已阅读并同意').check()
  await app.screen.getByPlaceholder('请输入短信验证码').press('Enter')
  await app.at('pages/index/index')

  await app.open('/page-mall/product-type/product-type')
  await app.tap('肥料农具')
  await app.tap('尿素')
  await app.tap('尿素 总氮46%')
  await app.at('page-module/product-detail/product-detail')
  await app.tap('立即购买')
  await app.screen.locator('.popup').getByText('立即购买').click()
  await app.at('page-mall/creat-order/creat-order')
  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')

  await app.open('/page-exchange/consult/consult?CategoryID=101&ConsultMemberID=1001')
  await app.see('番茄叶子发黄，是缺肥还是生病了？')
  await app.screen.getByLabel('更多').click()
  await pickPictures(app, [9], '照片')
  await app.screen.locator('.bubble.picture').waitFor()

  // This browser cannot tell whether the microphone is allowed, so the first press only asks for it.
  await app.screen.getByRole('button', { name: '语音', exact: true }).click()
  const talk = (await app.screen.getByText('按住 说话').boundingBox())!
  const place: [number, number] = [talk.x + talk.width / 2, talk.y + talk.height / 2]
  await app.finger(place, undefined, 300)
  await app.finger(place, undefined, 1800)
  await app.sent('tarvex.consult.send.audio')
})
