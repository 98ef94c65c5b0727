import { expect, test } from 'vitest'
import { openApp, type App, type AppOptions } from '../../../test/app'

async function fillIn(app: App, number: string): Promise<void> {
  await app.screen.getByPlaceholder('请输入真实姓名').fill('赵小禾')
  await app.screen.getByPlaceholder('请输入证件号').fill(number)
}
async function startCheck(app: App, number = '370783198001010012'): Promise<void> {
  await fillIn(app, number)
  await app.screen.getByLabel('已阅读并同意签署').check()
  await app.tap('开始刷脸认证')
}
/** Taps a button of the embedded page that runs the face check. */
const tapInCheck = (app: App, text: string) => app.screen.frameLocator('iframe').getByText(text).click()

const installed = {
  App: {},
  SystemBars: { setStyle: () => {} },
  SplashScreen: { hide: () => {} },
  Device: { getInfo: () => ({ manufacturer: 'HUAWEI', model: 'NOH-AN00', osVersion: '12' }) },
  CapacitorWechat: { initialize: () => {}, isInstalled: () => ({ installed: true }), sendPaymentRequest: () => {} }
}
const paid = 'page-mall/payment-success/payment-success'

test.each<[string, AppOptions, back: (app: App) => Promise<unknown>, payment: string[], end: string]>([
  ['web page', { phone: 'web' }, app => app.page.goBack(), ['线下转账'], 'page-mall/pay-underline/pay-underline'],
  ['simulated phone', {}, app => app.page.goBack(), ['微信支付', '支付成功'], paid],
  ['installed app', { native: installed }, app => app.emit('App', 'backButton'), ['微信支付'], paid]
])('%s: a new farmer buys a pesticide after a face check', async (_name, options, back, payment, end) => {
  const app = await openApp('/page-module/product-detail/product-detail?GoodsID=50901&InnerBuyID=0', {
    as: 'newcomer',
    ...options
  })
  const home = {
    RealName: '赵小禾',
    MobileNumber: '13800000003',
    CityID: 370700,
    CountyID: 370783,
    Address: '三元朱村'
  }
  await app.call('/src/api/orders/address.ts', 'addAddress', home)
  await app.tap('立即购买')
  await app.screen.locator('.popup').getByText('立即购买').click()
  await app.at('page-mall/creat-order/creat-order')
  await app.tap('去支付')
  await app.tap('去认证')
  await app.at('page-person/identify/identify')
  await startCheck(app)
  await app.screen.frameLocator('iframe').getByText('赵小禾').waitFor()
  await back(app)
  await app.page.locator('iframe').waitFor({ state: 'detached' })

  await app.tap('开始刷脸认证')
  await tapInCheck(app, '认证通过')
  await app.see('认证成功')
  await app.at('page-mall/creat-order/creat-order')
  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')
  for (const button of payment) await app.tap(button)
  await app.at(end)
})

test('face check: wrong data and a failed check can be corrected', async () => {
  const app = await openApp('/page-person/identify/identify', { as: 'newcomer' })
  await fillIn(app, '1')
  await app.tap('开始刷脸认证')
  await app.see('请阅读并同意协议')
  await startCheck(app, '1')
  await app.see('身份证号与姓名不匹配，请检查输入')
  await app.tap('我知道了')

  await startCheck(app)
  await tapInCheck(app, '认证失败')
  await app.see('人脸比对未通过')
  await app.tap('我知道了')
  expect(await app.sent('tarvex.identification.faceverify.update')).toMatchObject({ FaceVerifyResult: 'FAIL' })

  await app.tap('开始刷脸认证')
  await tapInCheck(app, '认证通过')
  await app.see('赵*禾')
  await app.see(`3${'*'.repeat(16)}2`)
})

test('face check: a success that only the phone reports does not verify the member', async () => {
  const app = await openApp('/page-person/identify/identify', { as: 'newcomer' })
  await expect(
    app.call('/src/api/member/identity.ts', 'updateFaceVerify', { FaceVerifyResult: 'SUCCESS', certifyId: 'mine' })
  ).resolves.toMatchObject({ Status: 'Failed' })
  await app.answer('tarvex.identification.faceverify.update', { reply: { ErrMsg: '认证信息已过期', ErrCode: 20001 } })
  await startCheck(app)
  await tapInCheck(app, '认证通过')
  await app.see('认证信息已过期')
  await app.tap('我知道了')
  await app.see('开始刷脸认证')
})

test('face check: without a page for it, the screen says so and sends no identity number', async () => {
  const app = await openApp('/page-person/identify/identify', { as: 'newcomer' })
  await app.page.evaluate("import('/src/settings.ts').then(({ settings }) => { settings.faceCheckUrl = '' })")
  await startCheck(app)
  await app.see('刷脸认证暂时不能使用，请联系客服')
  expect(await app.received('tarvex.identification.faceverifyurl.get')).toEqual([])
})

test('face check: works if the service refuses to load the status', async () => {
  const app = await openApp('/page-person/identify/identify', {
    as: 'newcomer',
    answers: { 'tarvex.identification.detail.get': { reply: { ErrMsg: '没有认证记录' }, times: 1 } }
  })
  await app.see('没有认证记录')
  await startCheck(app)
  await tapInCheck(app, '认证通过')
  await app.see('赵*禾')
})
