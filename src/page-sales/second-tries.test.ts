import { expect, test } from 'vitest'
import { openApp, type App } from '../../test/app'

// The reply is lost and nothing is found, the person changes the form and tries again: by then the first try has arrived.

const account = 'page-sales/my-account'
const nothing = '网络中断，提交没有成功，请重试'
const send = (app: App) => app.screen.locator('.foot-bar button').click()
const fill = (app: App, hint: string, text: string) => app.screen.getByPlaceholder(hint).fill(text)

/** Loses the next reply. What the service has of it is not there yet when the app asks, after it has `looked` before. */
async function lose(app: App, action: string, question: string, looked = false): Promise<void> {
  await app.answer(action, { fault: 'lost', times: 1 })
  if (looked) await app.answer(question, { times: 1 })
  await app.answer(question, { reply: { Data: {} }, times: 1 })
}

test.each([
  {
    route: 'withdrawal-application?pageType=MyAccount&balance=30.00',
    actions: ['tarvex.withdrawapply.add', 'tarvex.withdraw.list.get', true],
    typed: [['请输入提现金额', '10', '20']],
    told: '已收到您的提现申请，金额为10.00元。如需更改，请撤销后重新申请。',
    leads: ['withdrawal', '￥10.00']
  },
  {
    route: 'recharge',
    actions: ['tarvex.balance.charge.submit', 'tarvex.charge.list.get', true],
    typed: [['请输入充值金额', '50', '100']],
    told: '已有一笔50.00元的充值订单，还没有付款。',
    leads: ['recharge-detail', '￥50.00']
  },
  {
    as: 'newcomer',
    route: 'authentication?type=add',
    actions: ['tarvex.identification.add', 'tarvex.identification.detail.get', false],
    typed: [
      ['请输入姓名', '李小天', '李小田'],
      ['请输入身份证号', '370783199001010018', '370783199001010018']
    ],
    told: '已收到您的认证信息：李小天 370783199001010018',
    leads: ['to-examine', '李*天']
  },
  {
    as: 'newcomer',
    route: 'recharge-authentication',
    actions: ['quelmora.member.identity.submit', 'tarvex.account.detail.get', false],
    typed: [['请输入姓名', '李小天', '李小田']],
    told: '已收到您的认证信息：李小天',
    leads: ['to-examine', '李*天']
  }
] as const)('$route: who has changed the form hears what has arrived, and is led there', async row => {
  const { route, typed, told, leads } = row
  const [action, question, looked] = row.actions
  const app = await openApp(`${account}/${route}`, { as: 'as' in row ? row.as : 'farmer' })
  await lose(app, action, question, looked)
  for (const [hint, first] of typed) await fill(app, hint, first)
  await send(app)
  await app.see(nothing)
  for (const [hint, , second] of typed) await fill(app, hint, second)
  await send(app)
  await app.see(told)
  expect(await app.received(action)).toHaveLength(1)
  await app.tap(/^查看/)
  await app.at(`${account}/${leads[0]}`)
  await app.see(leads[1])
})

test('a withdrawal with a code is told of as it was sent, and what its fee cannot be had for goes out all the same', async () => {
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
    await fill(app, '请输入验证码', String(await app.control({ told: '13800000001' })))
    await app.screen.locator('.popup').getByText('确定', { exact: true }).click()
  }
  await app.answer('tarvex.withdraw.info.get', { reply: { ErrMsg: '暂时无法计算手续费' }, times: 1 })
  await lose(app, withdraw, 'tarvex.withdraw.list.get', true)
  await apply('10')
  await app.see(nothing)
  await app.page.goBack()
  await apply('20')
  await app.see(/金额为10.00元/)
  expect(await app.received(withdraw)).toHaveLength(1)
  await app.tap('查看')
  await app.at(`${account}/withdrawal`)
})

test('a bank card and a return take what was changed, also when that reply is lost as well', async () => {
  const app = await openApp(`${account}/add-bankCard?type=edit`, { as: 'farmer' })
  const card = 'tarvex.bankaccount.modify'
  const submitCard = async (name: string) => {
    await fill(app, '请输入银行名称', name)
    await send(app)
    await app.page.locator('.van-dialog__confirm').click()
  }
  await app.screen.getByAltText('银行卡照片').waitFor()
  await fill(app, '请输入银行卡号', '6228480402564890018')
  await lose(app, card, 'tarvex.bankaccount.detail.get')
  await submitCard('农业银行')
  await app.see(nothing)
  await submitCard('中国农业银行')
  await app.at(`${account}/bank-account`)
  await app.see('中国农业银行')
  expect(await app.received(card)).toHaveLength(2)

  const apply = 'tarvex.workorder.submit.query'
  await app.open(
    '/page-sales/apply-goods/apply-goods?WorkOrderTypeID=1&CoreOrderID=26120816&OrderGoodsID=261208161&fromPage=selectServiceType'
  )
  await app.page.locator('.van-picker').getByText('不想要了').click()
  await app.tap('确定')
  await fill(app, '必填，请描述问题', '多买了')
  await lose(app, apply, 'tarvex.workorder.list.get', true)
  await send(app)
  await app.see(nothing)
  await app.screen.getByLabel('减少').click()
  await app.answer(apply, { fault: 'lost', times: 1 })
  await send(app)
  await app.see('未连接到服务器')
  await send(app)
  const WorkOrderID = Number((await app.at('page-sales/aftersale-detail/aftersale-detail')).WorkOrderID)
  const sent = (await app.received(apply)).map(({ params }) => [params.WorkOrderID, params.GoodsCount])
  expect(sent).toEqual([
    ['', 2],
    [WorkOrderID, 1],
    [WorkOrderID, 1]
  ])
})

test('parcels that were sent back are told of by their numbers', async () => {
  const app = await openApp('page-sales/write-return-info/write-return-info?WorkOrderID=26121907', { as: 'farmer' })
  await app.tap('请选择承运公司')
  await app.page.locator('.van-picker').getByText('乡村速递').click()
  await app.tap('确定')
  await lose(app, 'tarvex.workorder.backsubmit.query', 'tarvex.workorder.detail.get')
  await fill(app, '请填写退回单号', 'XC1')
  await send(app)
  await app.see(nothing)
  await fill(app, '请填写退回单号', 'XC2')
  await send(app)
  await app.see('已收到您的退回单号：XC1。如需更改，请联系客服。')
})
