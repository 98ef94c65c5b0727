import { expect, test } from 'vitest'
import { openApp, type App } from '../../test/app'

// The reply to a form is lost, and the service lists the new entry only when the user sends the form again.

const account = 'page-sales/my-account'
const notSent = '网络中断，提交没有成功，请重试'
const send = (app: App) => app.screen.locator('.foot-bar button').click()
const fill = (app: App, hint: string, text: string) => app.screen.getByPlaceholder(hint).fill(text)

/** Loses the next reply to `action`, and leaves the next reply to `listAction` empty. */
async function lose(app: App, action: string, listAction: string): Promise<void> {
  // Wait until the app has loaded the earlier entries.
  await app.sent(listAction)
  await app.answer(action, { fault: 'lost', times: 1 })
  await app.answer(listAction, { reply: { Data: {} }, times: 1 })
}

test.each([
  {
    route: 'withdrawal-application?pageType=MyAccount&balance=30.00',
    actions: ['tarvex.withdrawapply.add', 'tarvex.withdraw.list.get'],
    typed: ['请输入提现金额', '10', '20']
  },
  {
    route: 'recharge',
    actions: ['tarvex.balance.charge.submit', 'tarvex.charge.list.get'],
    typed: ['请输入充值金额', '50', '100']
  }
] as const)(
  '$route: after a lost reply, a changed form is not sent; a dialog says that the first one has arrived',
  async ({ route, typed, actions }) => {
    const [action, listAction] = actions
    const [hint, first, second] = typed
    const app = await openApp(`${account}/${route}`, { as: 'farmer' })
    await lose(app, action, listAction)
    await fill(app, hint, first)
    await send(app)
    await app.see(notSent)
    await fill(app, hint, second)
    await send(app)
    await app.see('之前的内容已经提交成功，可能与现在填写的不同。请先查看，再决定是否重新提交。')
    expect(await app.received(action)).toHaveLength(1)
  }
)

test('withdrawal with an SMS code: found after a lost reply; works if the fee cannot be calculated', async () => {
  const app = await openApp(`${account}/withdrawal-application?pageType=RechargeAccount`, { as: 'farmer' })
  const withdraw = 'tarvex.withdrawapply.add'
  const apply = async (amount: string) => {
    await app.see('164.20')
    await fill(app, '请输入提现金额', amount)
    await send(app)
    await app.see(`￥${amount}.00`)
    await app.gone('计算中…')
    await app.tap('确认')
    await app.tap('获取验证码')
    await app.see('已发送')
    await fill(app, '请输入验证码', String(await app.control({ sentCode: '13800000001' })))
    await app.screen.locator('.popup').getByText('确定', { exact: true }).click()
  }
  await app.answer('tarvex.withdraw.info.get', { reply: { ErrMsg: '暂时无法计算手续费' }, times: 1 })
  await lose(app, withdraw, 'tarvex.withdraw.list.get')
  await apply('10')
  await app.see(notSent)
  await app.page.goBack()
  await apply('10')
  await app.at(`${account}/withdrawal`)
  expect(await app.received(withdraw)).toHaveLength(1)
})

test('return application: a changed form after a lost reply does not create a second application', async () => {
  const apply = 'tarvex.workorder.submit.query'
  const app = await openApp(
    '/page-sales/apply-goods/apply-goods?WorkOrderTypeID=1&CoreOrderID=26120816&OrderGoodsID=261208161&fromPage=selectServiceType',
    { as: 'farmer' }
  )
  await app.page.locator('.van-picker').getByText('不想要了').click()
  await app.tap('确定')
  await fill(app, '必填，请描述问题', '多买了')
  await lose(app, apply, 'tarvex.workorder.list.get')
  await send(app)
  await app.see(notSent)
  await app.screen.getByLabel('减少').click()
  await send(app)
  await app.see(/可能与现在填写的不同/)
  expect(await app.received(apply)).toHaveLength(1)
})
