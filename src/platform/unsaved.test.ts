import { expect, test } from 'vitest'
import { openApp, type App } from '../../test/app'

const complaint = 'page-person/suggestion/suggestion'
const consultation = 'page-exchange/consult/consult'
const question = /内容还没有保存/
const answer = (app: App, button: 'confirm' | 'cancel') => app.page.locator(`.van-dialog__${button}`).click()
const menu = async (app: App, name: string) => {
  const entry = app.screen.getByRole('navigation').getByRole('button', { name })
  if (!(await entry.isVisible())) await app.screen.getByLabel('菜单').click()
  await entry.click()
}
const tapMessage = (app: App) =>
  app.page.evaluate(() =>
    dispatchEvent(new CustomEvent('push', { detail: { PagePath: '/page-person/follow/follow' } }))
  )

test('unsaved input: every way out of the form asks first, also from a screen above it', async () => {
  const app = await openApp(`/${consultation}?CategoryID=101&ConsultMemberID=1001`, { as: 'farmer' })
  await app.call('/src/store.ts', 'setState', 'isCreatedRecord', true)
  await app.open(`/${complaint}`)
  const text = app.screen.getByPlaceholder('请留下您的宝贵意见~')
  await text.fill('收到的种子发霉了')
  const ways: [string, () => Promise<unknown>][] = [
    ['back', () => app.screen.getByLabel('返回', { exact: true }).click()],
    ["the phone's back button", () => app.page.goBack()],
    ['two steps back', () => app.page.evaluate(() => history.go(-2))],
    ['the way back to a chat', () => app.screen.getByLabel('返回咨询').click()],
    ['a message', () => tapMessage(app)],
    ...['首页', '分享', '消息', '商城', '我的'].map((name): [string, () => Promise<unknown>] => [
      name,
      () => menu(app, name)
    ])
  ]
  for (const [name, leave] of ways) {
    await leave()
    await app.see(question)
    await answer(app, 'cancel')
    await app.gone(question)
    await app.at(complaint)
    expect(await app.screen.getByRole('navigation').count(), name).toBe(0)
    expect(await text.inputValue(), name).toBe('收到的种子发霉了')
  }

  // Opens the same form above the first one, for a complaint.
  await menu(app, '投诉')
  await app.screen.getByPlaceholder('请留下您投诉举报的具体内容~').waitFor()
  await menu(app, '首页')
  await app.see(question)
  // The later navigation replaces the first one.
  await tapMessage(app)
  await answer(app, 'confirm')
  await app.at('page-person/follow/follow')
  await app.gone(question)
})

const editor = (param: object) =>
  `/page-share/record-farming/record-farming?param=${encodeURIComponent(JSON.stringify({ CategoryID: 101, ...param }))}`

test.each([
  ['a post', editor({ type: 'share' }), '标题（必填）'],
  ['a diary entry', editor({ type: 'note', dateTime: '2024-05-01' }), '请输入详细地址'],
  ['a stored entry', editor({ type: 'noteEdit', DiaryID: 7001 }), '请输入详细地址'],
  [
    'a review',
    '/page-mall/comment-detail/comment-detail?type=add&CoreOrderID=26120872&OrderGoodsID=261208721',
    '请输入您的评价'
  ],
  [
    'an application',
    '/page-sales/apply-goods/apply-goods?WorkOrderTypeID=1&CoreOrderID=26120816&OrderGoodsID=261208161&fromPage=selectServiceType',
    '必填，请描述问题'
  ],
  ['a notice', '/page-exchange/group-announcement/group-announcement?ChatGroupID=1', '请输入群公告'],
  ['an introduction', '/page-person/user-info/user-info', '请输入个人介绍']
])('unsaved input: %s asks only after something has been typed', async (_name, form, hint) => {
  const app = await openApp('/page-person/about-platform/about-platform', { as: 'farmer' })
  await app.open(form)
  const field = app.screen.getByPlaceholder(hint)
  await field.waitFor()
  await app.page.waitForLoadState('networkidle')
  const reason = app.page.locator('.van-picker__cancel')
  if (form.includes('apply-goods')) await reason.click()
  await app.screen.getByLabel('返回', { exact: true }).click()
  await app.at('page-person/about-platform/about-platform')

  await app.open(form)
  if (form.includes('apply-goods')) await reason.click()
  await field.fill('番茄')
  await app.screen.getByLabel('返回', { exact: true }).click()
  await app.see(question)
  await answer(app, 'confirm')
  await app.at('page-person/about-platform/about-platform')
})

test('unsaved input: "back" asks each time and adds no history entry, because Chrome would skip that one', async () => {
  const app = await openApp(`/${complaint}`, { as: 'farmer' })
  await app.screen.getByPlaceholder('请留下您的宝贵意见~').fill('收到的种子发霉了')
  await app.page.waitForFunction(() => history.state.isOverlay)
  await app.page.evaluate(() => {
    history.pushState = () => {
      throw new Error('added')
    }
  })
  for (let time = 0; time < 2; time++) {
    await app.page.goBack()
    await app.see(question)
    await app.page.waitForFunction(() => history.state.isOverlay)
    // Closes the question.
    await app.page.goBack()
    await app.gone(question)
    await app.page.waitForFunction(() => history.state.isOverlay)
  }
  await app.at(complaint)
})

test('unsaved input: after a reload, agreeing once leads to the screen below', async () => {
  const app = await openApp('/page-person/about-platform/about-platform', { as: 'farmer' })
  await app.open(`/${complaint}`)
  await app.at(complaint)
  await app.page.reload()
  await app.screen.getByPlaceholder('请留下您的宝贵意见~').fill('收到的种子发霉了')
  await app.page.goBack()
  await app.see(question)
  await answer(app, 'cancel')
  await app.page.goBack()
  await app.see(question)
  await answer(app, 'confirm')
  await app.at('page-person/about-platform/about-platform')
  await app.gone(question)
})

test('unsaved input: leaving while the form is being sent asks nothing, and a toast shows the result', async () => {
  const sending = 'tarvex.suggestion.submit'
  const app = await openApp('/page-person/about-platform/about-platform', {
    as: 'farmer',
    answers: { [sending]: { delay: 'held' } }
  })
  await app.open(`/${complaint}`)
  await app.screen.getByPlaceholder('请留下您的宝贵意见~').fill('收到的种子发霉了')
  await app.tap('提交')
  await app.sent(sending)
  await app.page.goBack()
  await app.at('page-person/about-platform/about-platform')
  await app.release(sending)
  await app.see('提交成功')
})
