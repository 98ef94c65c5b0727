import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { typeSmsCode } from '../../../test/sms'

test('settings: a member changes the number, signs out, and signs in with the new one', async () => {
  const app = await openApp('/page-person/setting/setting', {
    as: 'farmer',
    storage: { redeemSwitch: 1, chat_1: 1, indexCollectFlag: true }
  })
  const type = (placeholder: string, text: string) => app.screen.getByPlaceholder(placeholder).fill(text)
  await app.tap('138****0001')
  await app.tap('下一步')
  await app.see('验证码已失效，请重新获取')
  await typeSmsCode(app, '13800000001')
  await app.tap('下一步')
  await app.see('设置新手机号')
  await expect(
    app.call('/src/api/operator-actions.ts', 'sendNewMobileAuthCode', { MobileNumber: '13800000002' })
  ).rejects.toThrow('该手机号已被使用')
  await type('请输入新手机号', '1501234567')
  await app.tap('获取验证码')
  await app.see('请输入正确手机号')
  await type('请输入新手机号', '15012345678')
  await typeSmsCode(app, '15012345678')
  await app.answer('tarvex.mobilenumber.change', { fault: 'lost', times: 1 })
  await app.tap('提交')
  await app.at('page-person/setting/setting')
  await app.see('150****5678')

  await app.tap('退出登录')
  await app.tap('取消')
  await app.gone('您确定要退出登录吗？')
  expect((await app.state()).MemberID).toBe(1001)
  await app.tap('退出登录')
  await app.tap('确定')
  await app.at('page-person/login/login-accredit/login-accredit')
  expect(await app.state()).toMatchObject({
    MemberID: 0,
    Membership: 0,
    MobileNumber: '15012345678',
    TeacherInfo: {},
    ImUser: null
  })
  expect(await app.storage('redeemSwitch')).toBeNull()
  expect(await app.storage('indexCollectFlag')).toBe(true)
  expect(await app.storage('chat_1')).toBeNull()
  // The settings for all users are loaded again.
  await expect.poll(() => app.storage('SystemConfigData')).toHaveProperty('StoreCustomerMode')

  await app.tap('验证码登录')
  await type('请输入手机号', '15012345678')
  await typeSmsCode(app, '15012345678')
  await app.screen.getByLabel('我已阅读并同意').check()
  await app.tap('验证码登录')
  await app.at('pages/index/index')
  expect(await app.state()).toMatchObject({ MemberID: 1001, curNickName: '王大山' })
})

test('sign-out: the member stays signed in if the type of sign-in screen cannot be loaded', async () => {
  const app = await openApp('/page-person/setting/setting', {
    as: 'farmer',
    answers: { 'tarvex.loginway.get': { reply: { ErrMsg: '服务繁忙' } } }
  })
  await app.tap('退出登录')
  await app.tap('确定')
  await app.see('服务繁忙')
  await app.at('page-person/setting/setting')
  expect((await app.state()).MemberID).toBe(1001)
})

test('sign-out: the tabs show no data of the member', async () => {
  const app = await openApp('/pages/index/index', { as: 'farmer' })
  await app.see('村东番茄大棚')
  await app.tap('我的')
  await app.see('王大山')
  await app.open('/page-person/setting/setting')
  await app.tap('退出登录')
  await app.tap('确定')
  await app.at('page-person/login/login-accredit/login-accredit')
  await app.answer('tarvex.index.basicinfo.get', { delay: 3000 })
  await app.page.goBack()
  await app.see('未登录')
  await app.tap('首页')
  await app.see('潍坊市寿光市')
  expect(await app.page.getByText('村东番茄大棚').count()).toBe(0)
})

test('sign-out: late replies for one member neither show up for the next one nor sign him out', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer', storage: { checkGather: [1] } })
  await app.see('王大山')
  const late = { delay: 'held', times: 1 } as const
  await app.answer('tarvex.index.basicinfo.get', {
    reply: { Data: { CollectorRolePrivilege: { CollectorRoleName: '采集员' }, TeacherInfo: { TeacherID: 51 } } },
    ...late
  })
  await app.answer('tarvex.profile.detail.get', { reply: { ErrMsg: '请登录', Reason: 'MemberID_Is_Null' }, ...late })
  await app.page.evaluate("import('/src/launch.ts').then(({ onForeground }) => { onForeground() })")
  await app.page.evaluate(
    "import('/src/utils/member/session.ts').then(({ getMemberInfo }) => { void getMemberInfo() })"
  )

  await app.open('/page-person/setting/setting')
  await app.tap('退出登录')
  await app.tap('确定')
  await app.tap('验证码登录')
  await app.screen.getByPlaceholder('请输入手机号').fill('13800000002')
  await typeSmsCode(app, '13800000002')
  await app.screen.getByLabel('我已阅读并同意').check()
  await app.tap('验证码登录')
  await app.at('pages/index/index')
  for (const action of ['tarvex.index.basicinfo.get', 'tarvex.profile.detail.get']) await app.release(action)
  await app.page.waitForTimeout(400)
  await app.call('/src/platform/pages.ts', 'relaunch', '/pages/my/my')
  await app.see('李春梅')
  expect(await app.page.getByText(/王大山|采集员|请登录/).count()).toBe(0)
  expect(await app.state()).toMatchObject({ MemberID: 1002, Membership: 0 })
  expect(await app.storage('checkGather')).toBeNull()
})
