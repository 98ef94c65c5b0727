import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { signIn } from '../../../test/sms'

const codeScreen = 'page-person/login/login-code/login-code'
const keyScreen = 'page-person/login/login-accredit/login-accredit'
const type = (app: App, placeholder: string, text: string) => app.screen.getByPlaceholder(placeholder).fill(text)
const agree = (app: App) => app.screen.getByLabel('我已阅读并同意').check()

test('SMS sign-in: returns to the screen that required it, and sends the search history', async () => {
  const historyList = [{ Tag: '番茄 & 辣椒', SearchTime: '2026-12-20 08:00:00' }]
  const app = await openApp('/pages/share/share', { storage: { historyList }, phone: 'android' })
  await app.open('/page-person/about-platform/about-platform?word=番茄%26辣椒%3D1')
  await app.screen.getByLabel('菜单').click()
  await app.tap('投诉')
  await app.at(keyScreen)
  await app.tap('验证码登录')
  await app.at(codeScreen)

  await app.tap('验证码登录')
  await app.see('请先阅读并勾选协议')
  await signIn(app, '13800000002')

  expect(await app.at('page-person/about-platform/about-platform')).toEqual({
    word: '番茄&辣椒=1',
    isLoginPageJump: '1'
  })
  expect(await app.sent('quelmora.clienthistory.sync.query')).toMatchObject({ MemberID: 1002, TagList: historyList })
  await expect.poll(() => app.storage('historyList')).toBeNull()
  expect(await app.state()).toMatchObject({
    MemberID: 1002,
    MobileNumber: '13800000002',
    Membership: 0,
    curNickName: '李春梅'
  })

  await app.screen.getByLabel('菜单').click()
  await app.tap('投诉')
  await app.at('page-person/suggestion/suggestion')
  await app.page.goBack()
  await app.at('page-person/about-platform/about-platform')
  await app.page.goBack()
  await app.at('pages/share/share')
})

test('sign-in: back and forward do not show the sign-in screen again', async () => {
  const app = await openApp('/pages/share/share', { phone: 'web' })
  await app.open(`/${codeScreen}`)
  await app.tap('《用户协议》')
  const agreement = { title: '《用户协议》', AgreementName: 'MemberAgreement' }
  expect(await app.at('page-module/agreement-detail/agreement-detail')).toEqual(agreement)
  await app.call('/src/utils/member/session.ts', 'toLoginFun')
  await app.at(codeScreen)
  await signIn(app, '13712345678')
  expect(await app.at('page-module/agreement-detail/agreement-detail')).toEqual({ ...agreement, isLoginPageJump: '1' })
  expect(await app.state()).toMatchObject({ IsNewMember: 1, curNickName: 'M2003' })

  for (const go of ['goBack', 'goForward'] as const) {
    await app.page[go]()
    await app.page.waitForTimeout(300)
    await expect.poll(() => app.page.url()).not.toContain('login')
  }
  await app.at('pages/share/share')
})

test('SMS sign-in: the same code works after a network error', async () => {
  const app = await openApp(`/${codeScreen}`, {
    answers: { 'tarvex.mobilelogin.confirm': { fault: 'broken', times: 1 } }
  })
  await signIn(app, '13800000001')
  await app.see('网络中断，请再试一次')
  await app.see(/5\d秒后重新获取/)
  // The member is signed in even if the profile fails: a toast about the network would suggest the opposite.
  await app.answer('tarvex.profile.detail.get', { fault: 'broken', times: 2 })
  await app.tap('验证码登录')
  await app.at('pages/index/index')
  expect(await app.page.getByText('未连接到服务器').count()).toBe(0)
})

test('sign-in: if the user goes back during the request, the screen below shows the member', async () => {
  const confirm = 'tarvex.mobilelogin.confirm'
  const app = await openApp('/pages/my/my', { answers: { [confirm]: { delay: 'held' } } })
  await app.open(`/${codeScreen}`)
  await signIn(app, '13800000001')
  await app.sent(confirm)
  await app.page.goBack()
  await app.at('pages/my/my')
  await app.release(confirm)
  await app.see('138****0001')
  await app.gone('--')
})

test('sign-in: the mask stays until the profile has been loaded', async () => {
  const profile = 'tarvex.profile.detail.get'
  const app = await openApp(`/${codeScreen}`, { answers: { [profile]: { delay: 'held' } } })
  await signIn(app, '13800000001')
  await app.sent('tarvex.client.bind', 2)
  await app.page.waitForTimeout(300)
  await app.see('登录中...')
  await app.release(profile)
  await app.at('pages/index/index')
  await app.gone('登录中...')
})

test('sign-in: a farmer who came from the teacher messages gets the farmer messages', async () => {
  const [queue, confirm] = ['tarvex.teacher.inconsult.list', 'tarvex.mobilelogin.confirm']
  const app = await openApp('/pages/message/teacherMessage/teacherMessage', {
    phone: 'web',
    answers: { [queue]: { delay: 'held' }, [confirm]: { delay: 'held' } }
  })
  await app.call('/src/utils/member/session.ts', 'toLoginFun')
  await app.at(codeScreen)
  await signIn(app, '13800000001')
  await app.sent(confirm)
  // The refusal for the guest arrives just before the sign-in succeeds.
  await app.release(queue)
  await app.release(confirm)
  await app.at('pages/message/userMessage/userMessage')
  await app.page.waitForTimeout(400)
  await app.at('pages/message/userMessage/userMessage')
})

test('carrier sign-in: only the number that the carrier confirms is accepted', async () => {
  const historyList = [{ Tag: '滴灌带', SearchTime: '2026-12-20 08:00:00' }]
  const app = await openApp(`/${keyScreen}`, {
    storage: { historyList },
    answers: { 'quelmora.clienthistory.sync.query': { fault: 'empty' } }
  })
  await expect(
    app.call('/src/api/member/login.ts', 'rapidLogin', {
      MobileNumber: '13800000001',
      CarrierToken: 'a',
      CarrierOpenID: 'b'
    })
  ).rejects.toThrow()
  await app.see('本机号码校验失败，请使用验证码登录')

  await app.tap('手机号一键登录')
  await app.see('请先阅读并勾选协议')
  await agree(app)
  await app.tap('手机号一键登录')
  await app.page.getByLabel('本机号码', { exact: true }).getByRole('textbox').fill('13900000001')
  await app.page.getByRole('checkbox', { name: '运营商服务条款' }).check()
  await app.tap('本机号码一键登录')
  await app.at('pages/index/index')
  await app.sent('quelmora.clienthistory.sync.query')
  expect(await app.state()).toMatchObject({ MemberID: 2001, MobileNumber: '13900000001', Membership: 1 })
  // The service has not accepted the history, so the phone keeps it.
  expect(await app.storage('historyList')).toEqual(historyList)
})

test('carrier sign-in: says if mobile data is off; an invitation keeps its way back through the SMS sign-in', async () => {
  const backRoute = '/page-exchange/invite-group/invite-group'
  const app = await openApp(`/${keyScreen}?isGoback=1&backRoute=${encodeURIComponent(backRoute)}&ChatGroupID=12`, {
    storage: { carrierFault: 20202, hoteKeyData: { InviterMemberID: 1001 } }
  })
  await agree(app)
  await app.tap('手机号一键登录')
  await app.see('终端未开启SIM流量,手动开启设备流量')
  await app.tap('验证码登录')
  expect(await app.at(codeScreen)).toEqual({ isGoback: '1', backRoute, ChatGroupID: '12', InviterMemberID: '1001' })
  await signIn(app, '13800000001')
  expect(await app.at(backRoute.slice(1))).toEqual({ InviterMemberID: '1001', ChatGroupID: '12' })
})

test('SMS sign-in with a captcha: the countdown starts when the code has been sent, and survives a reload', async () => {
  const app = await openApp(`/${codeScreen}`, {
    answers: { 'tarvex.mobilelogin.authcode.config.get': { reply: { Data: { IsEnable: 1 } } } }
  })
  await type(app, '请输入手机号', '12800000001')
  await app.screen.getByAltText('图形验证码').waitFor()
  await app.tap('获取验证码')
  await app.see('请输入图形验证码')
  await type(app, '请输入图形验证码', 'no')
  await app.tap('获取验证码')
  await app.see('请输入正确手机号')
  await type(app, '请输入手机号', '13800000001')
  await app.tap('获取验证码')
  await app.see('图形验证码错误')
  await app.see('获取验证码')
  const picture = () => app.screen.getByAltText('图形验证码').getAttribute('src')
  const used = await picture()
  await app.answer('tarvex.mobilelogin.sendauthcode', { fault: 'empty', times: 1 })
  await app.tap('获取验证码')
  await expect.poll(picture).not.toBe(used)

  await type(app, '请输入图形验证码', (await app.control({ sentCode: 'captcha' })) as string)
  await app.tap('获取验证码')
  await app.see(/5\d秒后重新获取/)
  await agree(app)
  await app.tap('验证码登录')
  await app.see('请输入手机号验证码')
  await type(app, '请输入短信验证码', '0')
  await app.tap('验证码登录')
  await app.see('验证码错误')

  await app.page.reload()
  await app.see(/5\d秒后重新获取/)
})

test('sign-in: works without the agreement names, and the screens below reload their data', async () => {
  const historyList = [{ Tag: '滴灌带', SearchTime: '2026-12-20 08:00:00' }]
  const app = await openApp('/page-person/search/search', {
    phone: 'web',
    storage: { historyList },
    answers: {
      'tarvex.agreementname.get': { reply: { ErrMsg: '服务繁忙' } },
      'quelmora.clienthistory.sync.query': { delay: 500 }
    }
  })
  await app.see('滴灌带')
  await app.open('/page-person/about-platform/about-platform')
  await app.screen.getByLabel('菜单').click()
  await app.tap('投诉')
  await app.see('《隐私政策》')
  await signIn(app, '13800000001')
  await app.at('page-person/about-platform/about-platform')
  const asked = (await app.received('quelmora.searchhistory.list.get')).length
  await app.page.goBack()
  await app.see('滴灌带')
  expect(await app.received('quelmora.searchhistory.list.get')).toHaveLength(asked + 1)
})

test('SMS sign-in: handles a wrong clock, a late captcha, a number with country code and a small screen', async () => {
  const captcha = 'tarvex.mobilelogin.imageauthcode.get'
  const picture = (name: string) => ({
    reply: { Data: { ImageAuthCode: `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" id="${name}"/>` } }
  })
  const app = await openApp(`/${codeScreen}`, {
    size: { width: 320, height: 480 },
    storage: { endTimeStamp: Date.now() + 86400000 },
    answers: {
      'tarvex.mobilelogin.authcode.config.get': { reply: { Data: { IsEnable: 1 } } },
      [captcha]: { ...picture('old'), delay: 'held', times: 1 }
    }
  })
  await app.see(/5[0-7]秒后重新获取/)
  await app.sent(captcha)
  await app.answer(captcha, picture('new'))
  await app.tap('换一张')
  const source = () => app.screen.getByAltText('图形验证码').getAttribute('src')
  await expect.poll(source).toContain('new')
  await app.release(captcha)
  expect(await source()).toContain('new')

  await type(app, '请输入手机号', '+86 138 0000 0001')
  expect(await app.screen.getByPlaceholder('请输入手机号').inputValue()).toBe('13800000001')
  await app.screen.getByPlaceholder('请输入短信验证码').press('Enter')
  const hint = (await (await app.see('请先阅读并勾选协议')).boundingBox())!
  expect(hint.y + hint.height).toBeLessThan(480)
})
