import { expect, test } from 'vitest'
import { openApp, openFixture, type App } from '../../test/app'
import { handOver } from '../../test/sms'

const suggestion = '/page-person/suggestion/suggestion'
const lost = /没有收到结果。可能已经..成功/

test('submission: further taps and other replies do not send the form twice', async () => {
  const app = await openApp(suggestion, { as: 'farmer', answers: { 'tarvex.suggestion.submit': { delay: 'held' } } })
  await app.screen.getByPlaceholder('请留下您的宝贵意见~').fill('多上些果树课程')
  const button = app.screen.getByRole('button', { name: '提交' })
  await button.evaluate((element: HTMLElement) => {
    element.click()
    element.click()
  })
  await app.sent('tarvex.suggestion.submit')
  // The reply to another request does not remove the mask.
  await app.call('/src/api/chat/message.ts', 'getTotalUnreadCount')
  await app.see('提交中')
  await button.press('Enter')
  await app.release('tarvex.suggestion.submit')
  await app.at('page-person/success-tips/success-tips')
  await app.gone('提交中')
  expect(await app.received('tarvex.suggestion.submit')).toHaveLength(1)
})

test('submission: after a lost reply the user is told that the result is unknown, and can send again', async () => {
  const app = await openFixture('/src/composables/use-submission.fixture.vue', {
    as: 'farmer',
    answers: {
      'tarvex.suggestion.submit': { fault: 'broken', times: 1 },
      'tarvex.post.comment.query': { fault: 'broken' },
      'tarvex.balance.charge.submit': { reply: { ErrMsg: '余额不足' }, times: 1 }
    }
  })
  for (const button of ['评论', '提交']) {
    await app.tap(button)
    await app.see(lost)
    await app.tap('确定')
    await app.gone(lost)
  }

  // The browser forgets the tap after some time. The error must be shown anyway.
  await app.page.evaluate("Object.defineProperty(navigator, 'userActivation', { value: { isActive: false } })")
  await app.answer('tarvex.suggestioncategory.list.get', { fault: 'broken', times: 2 })
  await app.tap('查询')
  await app.see('未连接到服务器')
  expect(await app.page.getByText(lost).count()).toBe(0)

  await app.tap('充值')
  await app.see('余额不足')

  // The same form is not sent again after success, but a changed one is.
  for (const times of [2, 2, 3]) {
    if (times === 3) await app.screen.getByLabel('建议').fill('改')
    await app.tap('提交')
    await app.see(`已提交 ${times - 1}`)
    expect(await app.received('tarvex.suggestion.submit')).toHaveLength(times)
  }
})

const follow = 'tarvex.category.follow.query'
const crops = async (app: App) => (await app.received(follow)).map(({ params }) => String(params.CategoryIDList))

test('submission with `find`: after a lost reply, the service is asked whether the form has arrived', async () => {
  const app = await openFixture('/src/composables/use-submission.fixture.vue', {
    as: 'farmer',
    answers: { [follow]: { fault: 'broken', times: 1 } }
  })
  await app.tap('关注')
  await app.see('网络中断，保存没有成功，请重试')
  await app.answer(follow, { fault: 'lost', times: 1 })
  await app.tap('关注')
  await app.see('已关注 101')
  expect(await crops(app)).toHaveLength(2)
  expect(await app.page.getByText(lost).count()).toBe(0)
})

test('submission with `find`: a form changed after a lost reply is not reported as saved', async () => {
  const question = 'tarvex.category.selectable.get'
  const app = await openFixture('/src/composables/use-submission.fixture.vue', { as: 'farmer' })
  const choose = (text: string) => app.screen.getByLabel('作物').fill(text)
  const lose = async () => {
    await app.answer(follow, { fault: 'lost', times: 1 })
    await app.answer(question, { fault: 'broken', times: 6 })
    await app.tap('关注')
    await app.see(lost)
    await app.tap('确定')
  }
  await lose()
  await choose('102')
  await app.tap('关注')
  await app.see('之前的内容已经保存成功，可能与现在填写的不同。请先查看，再决定是否重新提交。')
  await app.tap('确定')
  expect(await app.page.getByText('已关注').count()).toBe(0)
  // The user has been told about the first form: now the second one is sent.
  await app.tap('关注')
  await app.see('已关注 102')
  expect(await crops(app)).toEqual(['101', '102'])
})

test('submission with `find`: if the service refuses the question, the next tap sends the form', async () => {
  const app = await openFixture('/src/composables/use-submission.fixture.vue', {
    as: 'farmer',
    answers: {
      [follow]: { fault: 'broken', times: 1 },
      'tarvex.category.selectable.get': { reply: { Status: 'Failed', ErrMsg: '不可用' } }
    }
  })
  await app.tap('关注')
  await app.see(lost)
  await app.tap('确定')
  await app.tap('关注')
  await app.see('已关注 101')
})

test('withdrawal: sending does not wait for the list that `find` needs', async () => {
  const app = await openApp('/page-sales/my-account/withdrawal-application?pageType=MyAccount&balance=30.00', {
    as: 'farmer',
    answers: { 'tarvex.withdraw.list.get': { delay: 'held' } }
  })
  await app.screen.getByPlaceholder('请输入提现金额').fill('10')
  await app.screen.locator('.foot-bar button').click()
  await app.see('提交成功，待平台审核后打款')
})

test('withdrawal: a form that waits for `find` is not sent in the name of the next member', async () => {
  const [withdraw, list] = ['tarvex.withdrawapply.add', 'tarvex.withdraw.list.get']
  const app = await openApp('/page-sales/my-account/withdrawal-application?pageType=MyAccount&balance=30.00', {
    as: 'farmer',
    phone: 'web'
  })
  await app.sent(list)
  await app.screen.getByPlaceholder('请输入提现金额').fill('10')
  await app.answer(withdraw, { fault: 'broken', times: 1 })
  const button = app.screen.locator('.foot-bar button')
  await button.click()
  await app.see('网络中断，提交没有成功，请重试')
  await app.answer(list, { delay: 'held', times: 1 })
  await button.click()
  await app.see('正在确认结果...')
  await handOver(app, '13800000002')
  await app.release(list)
  await app.page.waitForTimeout(500)
  expect(await app.received(withdraw)).toHaveLength(1)
})
