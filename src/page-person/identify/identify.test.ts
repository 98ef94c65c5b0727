import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

async function fillIn(app: App, number: string): Promise<void> {
  await app.screen.getByPlaceholder('请输入真实姓名').fill('赵小禾')
  await app.screen.getByPlaceholder('请输入证件号').fill(number)
}
const number = '370783198001010012'

test('face check: wrong data and a failed check can be corrected; success returns to the order', async () => {
  const app = await openApp('/page-mall/creat-order/creat-order', { as: 'newcomer' })
  await app.open('/page-person/identify/identify?fromPage=creatOrder')
  await fillIn(app, '1')
  await app.tap('开始刷脸认证')
  await app.see('请阅读并同意协议')
  await app.screen.getByLabel('已阅读并同意签署').check()
  await app.tap('开始刷脸认证')
  await app.see('身份证号与姓名不匹配，请检查输入')
  await app.tap('我知道了')

  await fillIn(app, number)
  await app.tap('开始刷脸认证')
  await app.tap('认证失败')
  await app.see('人脸比对未通过')
  await app.tap('我知道了')
  expect(await app.sent('tarvex.identification.faceverify.update')).toMatchObject({ FaceVerifyResult: 'FAIL' })

  await app.tap('开始刷脸认证')
  await app.tap('认证通过')
  await app.see('认证成功')
  await app.at('page-mall/creat-order/creat-order')
  await app.open('/page-person/identify/identify')
  await app.see('赵*禾')
  await app.see(`3${'*'.repeat(16)}2`)
})

test('face check: a success that only the phone reports does not verify the member', async () => {
  const app = await openApp('/page-person/identify/identify', { as: 'newcomer' })
  await expect(
    app.call('/src/api/member/identity.ts', 'updateFaceVerify', { FaceVerifyResult: 'SUCCESS', certifyId: 'mine' })
  ).resolves.toMatchObject({ Status: 'Failed' })
  await app.answer('tarvex.identification.faceverify.update', { reply: { ErrMsg: '认证信息已过期', ErrCode: 20001 } })
  await fillIn(app, number)
  await app.screen.getByLabel('已阅读并同意签署').check()
  await app.tap('开始刷脸认证')
  await app.tap('认证通过')
  await app.see('认证信息已过期')
  await app.tap('我知道了')
  await app.see('开始刷脸认证')
})

test('face check: a browser says that it is not supported, and sends no identity number', async () => {
  const app = await openApp('/page-person/identify/identify', { as: 'newcomer', phone: 'web' })
  await fillIn(app, number)
  await app.screen.getByLabel('已阅读并同意签署').check()
  await app.tap('开始刷脸认证')
  await app.see('此设备不支持刷脸认证')
  expect(await app.received('tarvex.identification.faceverifyurl.get')).toEqual([])
})

test('face check: works if the service refuses to load the status', async () => {
  const app = await openApp('/page-person/identify/identify', {
    as: 'newcomer',
    answers: { 'tarvex.identification.detail.get': { reply: { ErrMsg: '没有认证记录' }, times: 1 } }
  })
  await app.see('没有认证记录')
  await fillIn(app, number)
  await app.screen.getByLabel('已阅读并同意签署').check()
  await app.tap('开始刷脸认证')
  await app.tap('认证通过')
  await app.see('赵*禾')
})
