import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { signIn } from '../../../test/sms'

const code = 'page-person/login/login-code/login-code'
const complaint = 'page-person/suggestion/suggestion'
const submission = 'tarvex.suggestion.submit'
const signedOut = { reply: { Reason: 'MemberID_Is_Null' }, times: 1 }
const text = (app: App) => app.screen.getByPlaceholder('请留下您的宝贵意见~')

test('expired session: signing in leads back to the screen without its typed text, and stored data is kept', async () => {
  const app = await openApp(`/${complaint}`, {
    as: 'farmer',
    phone: 'web',
    storage: { OriginElementList: ['尿素'] },
    answers: { [submission]: signedOut }
  })
  await text(app).fill('收到的种子发霉了')
  await app.tap('提交')
  await app.at(code)
  expect(await app.page.locator('textarea').count()).toBe(0)
  await signIn(app, '13800000002')
  await app.at(complaint)
  expect(await text(app).inputValue()).toBe('')
  expect(await app.storage('OriginElementList')).toEqual(['尿素'])
})

test('expired session: the unsent chat message stays for its author and is not shown to another member', async () => {
  const chat = 'page-exchange/chat/chat'
  const app = await openApp(`/${chat}?ChatGroupID=1`, {
    as: 'farmer',
    phone: 'web',
    storage: { chat_1: 1 },
    answers: { 'tarvex.groupchat.send.text': signedOut }
  })
  await app.screen.locator('.bubble').first().waitFor()
  await app.screen.getByLabel('消息', { exact: true }).fill('要打什么药')
  await app.screen.getByRole('button', { name: '发送', exact: true }).click()
  await app.at(code)
  await signIn(app, '13900000001')
  await app.at(chat)
  await app.screen.locator('.bubble').first().waitFor()
  expect(await app.page.getByText('要打什么药').count()).toBe(0)

  await app.call('/src/utils/member/session.ts', 'clearInfo')
  await app.at(code)
  await signIn(app, '13800000001')
  await app.at(chat)
  await app.tap('我知道了')
  await app.tap('重新发送')
  await app.gone('发送失败')
  expect(await app.sent('tarvex.groupchat.send.text', 2)).toMatchObject({ MemberID: 1001 })
})

test('expired session: after signing in from another tab, the user returns to that tab', async () => {
  const app = await openApp('/pages/index/index', {
    as: 'farmer',
    phone: 'web',
    answers: { 'tarvex.index.basicinfo.get': signedOut }
  })
  await app.at(code)
  await app.screen.getByLabel('首页').click()
  await app.tap('我的')
  await app.tap('未登录')
  await app.at(code)
  await signIn(app, '13800000001')
  await app.at('pages/my/my')
})

test.each([
  ['pages/my/my', 'tarvex.profile.basicinfo.get', '积分：326'],
  ['page-person/follow/follow', 'tarvex.myteacher.list.get', '陈老师']
])('expired session: %s is loaded completely after signing in', async (route, action, content) => {
  const app = await openApp(`/${route}`, { as: 'farmer', phone: 'web', answers: { [action]: signedOut } })
  await app.at(code)
  await signIn(app, '13800000001')
  await app.at(route)
  await app.see(content)
  await app.gone('内容没有加载完')
})

test('expired session: a late refusal of an older request does not sign the member out again', async () => {
  const [slow, quick] = ['tarvex.profile.basicinfo.get', 'tarvex.ordercountgroupstatus.query']
  const app = await openApp('/pages/my/my', {
    as: 'farmer',
    phone: 'web',
    answers: { [slow]: { ...signedOut, delay: 'held' }, [quick]: signedOut }
  })
  await app.at(code)
  await signIn(app, '13800000001')
  await app.at('pages/my/my')
  await app.release(slow)
  await app.page.waitForTimeout(500)
  await app.at('pages/my/my')
  expect(await app.state()).toMatchObject({ MemberID: 1001 })
})

test('sign-out by the service: the user is told that the form being sent has arrived', async () => {
  const app = await openApp(`/${complaint}`, {
    as: 'farmer',
    phone: 'web',
    answers: { [submission]: { delay: 'held' } }
  })
  await text(app).fill('多上些果树课程')
  await app.tap('提交')
  await app.sent(submission)
  await app.call('/src/utils/member/session.ts', 'clearInfo')
  await app.at(code)
  await app.release(submission)
  await app.see('提交成功')
})
