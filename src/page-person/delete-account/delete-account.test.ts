import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { typeSmsCode } from '../../../test/sms'

test('close account: needs consent and a confirmation; signing in again restores the account', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  await app.open('/page-person/delete-account/delete-account')
  await app.tap('仍要注销')
  await app.see('请先勾选同意注销提醒')
  await app.screen.getByRole('checkbox').check()
  await app.tap('仍要注销')
  await app.tap('取消')
  expect(await app.received('tarvex.member.close')).toEqual([])

  await app.answer('tarvex.member.close', { fault: 'lost', times: 1 })
  await app.tap('仍要注销')
  await app.tap('确定')
  expect(await app.at('page-person/success-tips/success-tips')).toEqual({ pageType: 'deleteAccount' })
  expect((await app.state()).MemberID).toBe(0)
  await app.tap('返回首页')
  await app.at('pages/index/index')

  await app.open('/page-person/login/login-code/login-code')
  await app.screen.getByPlaceholder('请输入手机号').fill('13800000001')
  await typeSmsCode(app, '13800000001')
  await app.screen.getByLabel('我已阅读并同意').check()
  await app.tap('验证码登录')
  await app.gone('欢迎登录')
  expect(await app.state()).toMatchObject({ MemberID: 1001, IsNewMember: 0 })
})

test('close account: after a refusal the member stays signed in', async () => {
  const app = await openApp('/page-person/delete-account/delete-account', {
    as: 'farmer',
    answers: { 'tarvex.member.close': { reply: { ErrMsg: '您有未完成的订单' } } }
  })
  await app.screen.getByRole('checkbox').check()
  await app.tap('仍要注销')
  await app.tap('确定')
  await app.see('您有未完成的订单')
  await app.at('page-person/delete-account/delete-account')
  expect((await app.state()).MemberID).toBe(1001)
})
