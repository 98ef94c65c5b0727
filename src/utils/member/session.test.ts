import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'
import { pickPictures } from '../../../test/pictures'
import { signIn } from '../../../test/sms'

const code = 'page-person/login/login-code/login-code'
const complaint = 'page-person/suggestion/suggestion'
const submission = 'tarvex.suggestion.submit'
const signedOut = { reply: { Reason: 'MemberID_Is_Null' }, times: 1 }
const text = (app: App) => app.screen.getByPlaceholder('请留下您的宝贵意见~')

/** He has written a complaint with a picture, and the service knows him no longer when he sends it. */
async function interrupted(): Promise<App> {
  const app = await openApp('/page-person/about-platform/about-platform', {
    as: 'farmer',
    phone: 'web',
    answers: { [submission]: signedOut }
  })
  await app.open(`/${complaint}`)
  await text(app).fill('收到的种子发霉了')
  await pickPictures(app, [1])
  await app.screen.getByAltText('已选图片').waitFor()
  await app.tap('提交')
  await app.at(code)
  expect(await app.page.getByText('内容没有加载完').count()).toBe(0)
  return app
}

test('a complaint waits until its writer has signed in again, and what lay below it too', async () => {
  const app = await interrupted()
  await signIn(app, '13800000001')
  await app.at(complaint)
  expect(await text(app).inputValue()).toBe('收到的种子发霉了')
  await app.tap('提交')
  await app.see('感谢您的反馈')
  expect(await app.sent(submission, 2)).toMatchObject({ ImageList: [expect.stringContaining('upload')] })
  await app.page.goBack()
  await app.at('page-person/about-platform/about-platform')
})

test('it waits too when he goes back from signing in, and signs in elsewhere', async () => {
  const app = await interrupted()
  await app.screen.getByLabel('首页').click()
  await app.at('pages/index/index')
  await app.open('/page-person/my-income/my-income')
  await app.tap('查看全部')
  await app.at(code)
  await signIn(app, '13800000001')
  await app.at('page-person/my-income/my-income')
  await app.page.goBack()
  await app.at(complaint)
  expect(await text(app).inputValue()).toBe('收到的种子发霉了')
})

test('who was interrupted on a tab and signs in on another comes to that one', async () => {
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

test('nobody else finds it, nor does he himself once he has signed out', async () => {
  const app = await interrupted()
  await signIn(app, '13800000002')
  await app.at(complaint)
  expect(await text(app).inputValue()).toBe('')
  expect(await app.page.locator('textarea').count()).toBe(1)

  await text(app).fill('多上些果树课程')
  await app.open('/page-person/setting/setting')
  await app.tap('退出登录')
  await app.page.getByRole('button', { name: '确定' }).click()
  await app.at(code)
  await expect.poll(() => app.page.locator('textarea').count()).toBe(0)
})

test('a message and an order are sent from where he had been interrupted', async () => {
  const [message, order] = ['tarvex.groupchat.send.text', 'tarvex.ordercreate.goods.add']
  const app = await openApp('/page-exchange/chat/chat?ChatGroupID=1', {
    as: 'farmer',
    phone: 'web',
    messaging: true,
    storage: { chat_1: 1 },
    answers: { [message]: signedOut, [order]: signedOut }
  })
  await app.screen.locator('.bubble').first().waitFor()
  await app.screen.getByLabel('消息', { exact: true }).fill('要打什么药')
  await app.screen.getByRole('button', { name: '发送', exact: true }).click()
  await app.at(code)
  await signIn(app, '13800000001')
  await app.at('page-exchange/chat/chat')
  await app.tap('重新发送')
  await app.gone('发送失败')
  expect(await app.sent(message, 2)).toMatchObject({ MemberID: 1001 })

  await app.open('/page-mall/creat-order/creat-order?goods=1000,1010&detailType=shopcart')
  const due = () => app.screen.locator('.foot-bar .price-view').innerText()
  await expect.poll(due).toContain('109')
  await app.tap('优惠券')
  await app.screen.getByRole('checkbox', { name: '使用' }).first().click()
  await app.screen.locator('.popup').getByText('确定', { exact: true }).click()
  await expect.poll(due).toContain('119')
  await app.tap('去支付')
  await app.at(code)
  await signIn(app, '13800000001')
  await app.at('page-mall/creat-order/creat-order')
  expect(await due()).toContain('119')
  await app.tap('去支付')
  await app.at('page-mall/pay-order/pay-order')
  expect(await app.sent(order, 2)).toMatchObject({ CouponCodeID: 0 })
})

test.each([
  ['pages/my/my', 'tarvex.profile.basicinfo.get', '积分：326'],
  ['page-person/follow/follow', 'tarvex.myteacher.list.get', '陈老师']
])('%s is whole after a sign-in, though the service refused to fill it before', async (route, action, content) => {
  const app = await openApp(`/${route}`, { as: 'farmer', phone: 'web', answers: { [action]: signedOut } })
  await app.at(code)
  await signIn(app, '13800000001')
  await app.at(route)
  await app.see(content)
  await app.gone('内容没有加载完')
})

test('who has signed in again is not signed out by a refusal from before', async () => {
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

test('whom the service signs out while he is sending hears that it has arrived', async () => {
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
