import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const home = (pageType: string) => `page-sales/my-account/my-account?pageType=${pageType}`
const dialogButton = '.van-dialog__confirm'

test('recharge: a farmer pays once, and the balance rises', async () => {
  const app = await openApp(home('RechargeAccount'), {
    as: 'farmer',
    // Earlier recharges are only needed if a reply is lost: the refusal must not be shown.
    answers: { 'tarvex.charge.list.get': { reply: { ErrMsg: '记录暂时无法查询' }, times: 1 } }
  })
  await app.screen.getByRole('button', { name: '充值', exact: true }).click()
  await app.screen.locator('input:focus').fill('600')
  await app.screen.getByLabel('充值金额').blur()
  await app.see('赠送积分 60')
  await app.tap('确定')
  const { ChargeOrderID } = await app.at('page-sales/my-account/payment-method')
  expect(await app.page.getByText('记录暂时无法查询').count()).toBe(0)
  await app.tap('支付宝支付')
  await app.tap('取消支付')
  await app.at('page-sales/my-account/recharge-detail')
  await app.tap('去支付')
  await app.tap('微信支付')
  await app.answer('tarvex.wechatpay.successed.get', { fault: 'broken', times: 2 })
  await app.tap('支付成功')
  expect(await app.at('page-sales/my-account/payment-success')).toMatchObject({ ChargeOrderID })
  await app.tap('重新加载')
  await app.see('￥600.00')
  await app.open(home('RechargeAccount'))
  await app.see('764.20')
})

test('recharge: a refused amount is shown; any other refusal leads to the real-name check', async () => {
  const app = await openApp('page-sales/my-account/recharge', {
    as: 'farmer',
    answers: {
      'tarvex.balance.charge.submit': { reply: { ErrMsg: '单笔超过限额', Reason: 'Charge_Amount_Error' }, times: 1 }
    }
  })
  await app.screen.getByLabel('充值金额').fill('99999')
  await app.tap('确定')
  await app.see('单笔超过限额')
  await app.answer('tarvex.balance.charge.submit', { reply: { ErrMsg: '', Reason: 'Member_Is_Waiting' }, times: 1 })
  await app.tap('确定')
  await app.see('您尚未实名认证成功，请认证成功后继续充值')
  await app.page.locator('.van-dialog__cancel').click()
  await app.gone('您尚未实名认证成功，请认证成功后继续充值')
  await app.answer('tarvex.balance.charge.submit', { reply: { ErrMsg: '', Reason: 'Identification_Is_Empty' } })
  await app.tap('确定')
  await app.see('您尚未实名认证，请认证后继续充值')
  await app.page.locator(dialogButton).click()
  await app.at('page-sales/my-account/recharge-authentication')
})

test('withdrawal: a double tap sends one request, and the withdrawal can be cancelled before its review', async () => {
  const app = await openApp('page-sales/my-account/withdrawal-application?pageType=RechargeAccount&balance=164.20', {
    as: 'farmer'
  })
  await app.see('164.20')
  const amount = app.screen.getByLabel('提现金额')
  await amount.fill('5')
  await app.tap('提交')
  await app.see('提现金额不得低于10元')
  await amount.fill('20')
  await app.tap('提交')
  await app.see('￥20.00')
  // The popup shows the bank account.
  await app.see('6222021607001234567')
  await app.tap('确认')
  await app.tap('获取验证码')
  await app.see('已发送')
  await app.screen.getByPlaceholder('请输入验证码').fill(String(await app.control({ sentCode: '13800000001' })))
  await app.screen.locator('.popup').getByText('确定', { exact: true }).dblclick()
  await app.at('page-sales/my-account/withdrawal')
  expect((await app.received('tarvex.withdrawapply.add')).length).toBe(1)
  await app.screen.getByRole('button', { name: '撤销' }).click()
  await app.page.locator(dialogButton).click()
  await app.see('撤销成功')
  await app.see('已取消')
})

test('recharge and withdrawal: after a lost reply the new entry is found, even beside an identical earlier one', async () => {
  const [charge, withdraw] = ['tarvex.balance.charge.submit', 'tarvex.withdrawapply.add']
  const app = await openApp('page-sales/my-account/recharge', {
    as: 'farmer',
    answers: { [charge]: { fault: 'broken', times: 1 } }
  })
  await app.screen.getByLabel('充值金额').fill('50')
  await app.tap('确定')
  await app.see('网络中断，提交没有成功，请重试')
  await app.answer(charge, { fault: 'lost', times: 1 })
  await app.tap('确定')
  const { ChargeOrderID } = await app.at('page-sales/my-account/payment-method')
  await app.see('￥50.00')
  expect(Number(ChargeOrderID)).toBeGreaterThan(88002)
  expect(await app.received(charge)).toHaveLength(2)

  for (const count of [1, 2]) {
    await app.answer(withdraw, { fault: 'lost', times: 1 })
    await app.open('/page-sales/my-account/withdrawal-application?pageType=MyAccount&balance=30.00')
    await app.see('到账银行卡 中国农业银行（4567）')
    await app.screen.getByLabel('提现金额').fill('10')
    await app.screen.locator('.foot-bar button').click()
    await app.see('提交成功，待平台审核后打款')
    expect(await app.received(withdraw)).toHaveLength(count)
    await app.gone('提交成功，待平台审核后打款')
  }
})

test('withdrawal: a typed account number survives a failed load; a missing fee is not shown as "null"', async () => {
  const app = await openApp('page-sales/my-account/withdrawal-application?pageType=RechargeAccount', {
    as: 'farmer',
    answers: {
      'tarvex.balance.withdraw.get': { fault: 'broken', times: 2 },
      'tarvex.withdraw.detail.get': { reply: { Data: { WithdrawID: 7002, WithdrawAmount: '20.00', FeeAmount: null } } }
    }
  })
  await app.see('重新加载')
  await app.screen.getByPlaceholder('请输入银行卡号').fill('6228480402564890018')
  await app.tap('重新加载')
  await app.see('164.20')
  expect(await app.screen.getByPlaceholder('请输入银行卡号').inputValue()).toBe('6228480402564890018')
  expect(await app.screen.getByPlaceholder('请输入银行账户名称').inputValue()).toBe('王大山')

  await app.open('/page-sales/my-account/withdrawal-detail?WithdrawID=7002')
  await app.see('￥20.00')
  expect(await app.page.getByText(/null/).count()).toBe(0)
})

test('withdrawal shows a fee of 0; recharge gives points even if the activity has no dates', async () => {
  const RuleList = [{ MinAmount: 0, MaxAmount: 0, ScoreRate: 0.1, ShowScoreRate: '充值金额的10%' }]
  const app = await openApp('page-sales/my-account/withdrawal-detail?WithdrawID=7002', {
    as: 'farmer',
    answers: {
      'tarvex.withdraw.detail.get': { reply: { Data: { WithdrawID: 7002, FeeAmount: 0 } } },
      'tarvex.balance.chargeactivity.get': { reply: { Data: { Detail: { RuleList } } } }
    }
  })
  await app.see('-￥0')
  await app.open('/page-sales/my-account/recharge')
  await app.see('充值金额的10%')
  await app.screen.getByLabel('充值金额').fill('50')
  await app.screen.getByLabel('充值金额').blur()
  await app.see(/赠送积分 5$/)
  expect(await app.page.getByText(/活动时间|undefined/).count()).toBe(0)
})

test('recharge: accepts full-width digits and the Chinese full stop', async () => {
  const app = await openApp('page-sales/my-account/recharge', { as: 'farmer' })
  await app.screen.getByLabel('充值金额').fill('１00。5')
  await app.tap('确定')
  expect(await app.sent('tarvex.balance.charge.submit')).toMatchObject({ ChargeAmount: '100.50' })
})

test('profit account: a withdrawal first requires the real-name check', async () => {
  const app = await openApp(home('MyAccount'), { as: 'newcomer' })
  await app.tap('申请提现')
  await app.see('您尚未完成实名认证并绑定银行卡，请完成后申请提现')
  await app.tap('去认证')
  expect(await app.at('page-sales/my-account/authentication')).toEqual({ type: 'add' })
  await app.screen.getByPlaceholder('请输入姓名').fill('李小田')
  await app.tap('提交')
  await app.see('请输入身份证号码')
  await app.screen.getByPlaceholder('请输入身份证号').fill('370783199001010018')
  await app.tap('提交')
  await app.at('page-sales/my-account/to-examine')
  await app.see('提交成功，等待审核')
})

test('prepared order: a customer pays without being signed in', async () => {
  const app = await openApp('page-sales/order-payment/order-payment?scene=OrderID%3D9001')
  await app.see('刘顾问')
  await app.tap('去支付')
  await app.tap('支付失败')
  await app.tap('去支付')
  await app.tap('支付成功')
  expect(await app.at('page-sales/order-result/order-result')).toEqual({ OrderID: '9001', pageType: 'success' })
  await app.see('付款成功')
})

test('prepared order: the wallet does not open after the customer has left the screen', async () => {
  const pay = 'tarvex.nomember.pay.query'
  const answers = { [pay]: { delay: 'held', times: 1 } } as const
  const app = await openApp('page-sales/order-payment/order-payment?scene=OrderID%3D9001', { answers })
  await app.tap('去支付')
  await app.sent(pay)
  await app.open('/page-person/about-platform/about-platform')
  await app.release(pay)
  await app.page.waitForTimeout(300)
  expect(await app.page.getByText('支付成功').count()).toBe(0)
  await app.page.goBack()
  await app.tap('去支付')
  await app.tap('支付成功')
  await app.at('page-sales/order-result/order-result')
})

test.each([
  { fault: 'empty', times: 2 },
  { reply: { Data: {} }, times: 1 }
] as const)('prepared order: an unknown status is not shown as paid (%o)', async status => {
  const app = await openApp('page-sales/order-payment/order-payment?scene=OrderID%3D9001', {
    answers: { 'tarvex.nomember.orderstatus.get': status }
  })
  await app.tap('重新加载')
  await app.see('刘顾问')
})

test.each([
  ['order', 'tarvex.nomember.coreorder.detail', { CoreOrderDetail: { CoreOrderID: 9001, PaymentAmount: '10.00' } }],
  [
    'recharge',
    'tarvex.nomember.chargeorder.detail',
    { ChargeOrderDetail: { ChargeOrderID: 9101, ChargeOrderStatusID: 1, NeedPayAmount: '10.00' } }
  ]
])('prepared %s: can be paid without a time limit', async (kind, action, Data) => {
  const LeftTimeArr = { LeftDays: 0, LeftleftHour: 0, LeftMinute: 0, LeftSeconds: 0 }
  const number = kind === 'order' ? 9001 : 9101
  const app = await openApp(`page-sales/${kind}-payment/${kind}-payment?scene=OrderID%3D${number}`, {
    answers: { [action]: { reply: { Data: { ...Data, LeftTimeArr } } } }
  })
  await app.tap('去支付')
  await app.tap('支付成功')
  await app.at(`page-sales/${kind}-result/${kind}-result`)
})

test('prepared order: a customer who leaves during loading sees the result on return', async () => {
  const status = 'tarvex.nomember.orderstatus.get'
  const app = await openApp('page-sales/order-payment/order-payment?scene=OrderID%3D9003', {
    answers: { [status]: { delay: 'held', times: 1 } }
  })
  await app.sent(status)
  await app.open('/page-person/about-platform/about-platform')
  await app.release(status)
  await app.page.waitForTimeout(300)
  await app.at('page-person/about-platform/about-platform')
  await app.page.goBack()
  await app.see(/已为您取消订单/)
})

test('transactions: identical entries within a minute are all listed', async () => {
  const moved = (TransactionTypeID: 1 | 2, BalanceAmount: string) => ({
    Memo: '订单支付',
    AddTime: '2026-05-01 08:30',
    TransactionTypeID,
    Amount: '5.00',
    BalanceAmount
  })
  const List = [moved(2, '95.00'), moved(1, '100.00'), moved(2, '95.00')]
  const app = await openApp('page-sales/my-account/transaction?pageType=RechargeAccount', {
    as: 'farmer',
    answers: { 'tarvex.account.transaction.get': { reply: { Data: { List, Count: 3 } } } }
  })
  await app.see('100.00')
  expect(await app.screen.getByText('95.00').count()).toBe(2)
})

test('bank card: a photo of another card clears the old number, even if no number is recognised', async () => {
  const app = await openApp('page-sales/my-account/add-bankCard?type=edit', {
    as: 'farmer',
    answers: { 'tarvex.recognize.bankcard': { reply: { Data: { BankName: '中国银行' } } } }
  })
  const valueOf = (placeholder: string) => app.screen.getByPlaceholder(placeholder).inputValue()
  await expect.poll(() => valueOf('请输入银行卡号')).toBe('6222021607001234567')
  const chooser = app.page.waitForEvent('filechooser')
  await app.screen.getByAltText('银行卡照片').click()
  await (await chooser).setFiles('public/static/logo.png')
  await expect.poll(() => valueOf('请输入银行名称')).toBe('中国银行')
  expect(await valueOf('请输入银行卡号')).toBe('')
  // The middle of a photo is shown, whatever its shape.
  const [photo, frame] = await Promise.all(['.taken', '.photo'].map(part => app.screen.locator(part).boundingBox()))
  expect(photo).toEqual(frame)
})

test('bank card: an upload that gets no reply can be cancelled', async () => {
  const upload = 'tarvex.upload.imgbase64'
  const app = await openApp('page-sales/my-account/add-bankCard?type=edit', {
    as: 'farmer',
    answers: { [upload]: { delay: 'held' } }
  })
  const chooser = app.page.waitForEvent('filechooser')
  await app.screen.getByAltText('银行卡照片').click()
  await (await chooser).setFiles('public/static/logo.png')
  await app.sent(upload)
  await app.tap('取消')
  await app.gone('取消')
  await app.page.waitForTimeout(200)
  expect(await app.page.getByText('未连接到服务器').count()).toBe(0)
  expect(await app.received(upload)).toHaveLength(1)
})
