import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const centre = '/page-invoice/invoice-management/invoice-management'
const list = '/page-invoice/invoice-apply/invoice-apply'
const card = (app: App, number: number) =>
  app.screen
    .locator('.van-tab__panel-wrapper:not(.van-tab__panel-wrapper--inactive) .apply-card')
    .filter({ hasText: String(number) })
const tick = (app: App, number: number) => card(app, number).getByRole('checkbox').click()
const tab = (app: App, name: string) => app.screen.getByRole('tab', { name }).click()
const confirmDialog = (app: App) => app.page.locator('.van-dialog__confirm').click()

test('invoice application: three orders share one invoice to a company, which is then issued', async () => {
  const app = await openApp(centre, { as: 'farmer' })
  const waiting = async () => parseInt(await (await app.see(/^\d+ 单$/)).innerText())
  await expect.poll(waiting).toBeGreaterThan(3)
  const before = await waiting()
  await app.tap('申请开票')
  await app.tap('下一步')
  await app.see('请选择可开发票')
  await tick(app, 26120872)
  await tick(app, 26120844)
  await tab(app, '已申请')
  await card(app, 26110830).getByText('开票金额').waitFor()
  await tab(app, '待申请')
  await tick(app, 26110893)
  await app.see('已选 3 笔订单')
  await app.tap('下一步')
  expect(await app.at('page-invoice/invoice-create/invoice-create')).toEqual({
    CoreOrderStr: '26120872,26120844,26110893',
    totalCost: '711.76'
  })

  await app.tap('提交')
  await app.see('请选择发票抬头')
  await app.tap('发票抬头')
  await app.tap('寿光市三元朱果蔬专业合作社')
  await app.screen.getByPlaceholder('请输入手机号码').fill('12800000001')
  await app.tap('提交')
  await app.see('请填写正确手机号')
  await app.screen.getByPlaceholder('请输入手机号码').fill('13900000009')
  await app.screen.getByText('提交').dblclick()
  await app.see('申请成功')
  await app.control({ desk: 'clear' })
  await app.at('page-invoice/invoice-apply/invoice-apply')
  await app.see('已选 0 笔订单')
  expect((await app.received('tarvex.invoice.applynewinvoice')).map(({ params }) => params)).toMatchObject([
    {
      CoreOrderID: ['26120872', '26120844', '26110893'],
      InvoiceTypeID: 1,
      InvoiceStyleID: 2,
      InvoiceItemTypeID: 1,
      TitleTypeID: 2,
      MobileNumber: '13900000009'
    }
  ])
  // An order of the second page has moved up.
  await card(app, 26110879).waitFor()
  await expect.poll(() => card(app, 26120872).count()).toBe(0)

  await tab(app, '已开票')
  await card(app, 26120872).getByText('¥711.76').waitFor()
  await app.page.goBack()
  await expect.poll(waiting).toBe(before - 3)
  await app.see('7 张')
})

test('invoice application: "全选" selects the available orders, and a search clears the selection', async () => {
  const app = await openApp(list, { as: 'farmer' })
  await app.tap('全选')
  await app.see('已选 5 笔订单')
  const field = app.screen.getByPlaceholder('请输入商品名称/订单编号')
  await field.fill('黄色诱虫板')
  await field.blur()
  await card(app, 26120879).getByText('订单完成后可申请开票').waitFor()
  await app.see('已选 0 笔订单')
  await app.screen.getByText('全选').click({ force: true })
  await app.see('暂无可开发票')
})

test('invoice application: orders that cannot share an invoice have a button each, and leave the list one by one', async () => {
  const order = (CoreOrderID: number) => ({
    CoreOrderDetail: { CoreOrderID, IsCanApply: 1, CanApplyInvoiceAmount: '12.5', AddTime: '' },
    OrderGoodsList: []
  })
  const app = await openApp(list, {
    as: 'farmer',
    answers: {
      'tarvex.invoicewaitapply.list.get': {
        reply: { Data: { CoreOrderList: [order(26110900), order(26110893)], IsCanCombineInvoice: 2 } }
      }
    }
  })
  await card(app, 26110900).getByText('申请开票').click()
  expect(await app.at('page-invoice/invoice-create/invoice-create')).toEqual({
    CoreOrderStr: '26110900',
    totalCost: '12.5'
  })
  await app.page.goBack()
  await app.open('/page-invoice/invoice-create/invoice-create?CoreOrderStr=26110893&totalCost=540.00')
  await app.tap('纸质普通发票')
  await app.tap('发票抬头')
  await app.tap('王大山')
  await app.tap('提交')
  await app.see('纸质发票开具后将邮寄给您')
  await confirmDialog(app)
  await card(app, 26110893).waitFor({ state: 'detached' })
  await card(app, 26110900).waitFor()
})

test('invoice form: a special invoice is for the verified company, and requires its approval', async () => {
  const create = '/page-invoice/invoice-create/invoice-create?CoreOrderStr=26110900&totalCost=374.10'
  const app = await openApp(centre, { as: 'farmer' })
  await app.see('已通过')
  await app.open(create)
  await app.tap('发票抬头')
  await app.tap('王大山')
  await app.tap('电子专用发票')
  await app.see('寿光市三元朱果蔬专业合作社')
  await app.tap('发票抬头')
  await app.tap('电子普通发票')
  await app.see('王大山')

  await app.answer('tarvex.account.invoice.query', {
    reply: {
      Data: {
        InvoiceShowTypeList: [
          { ShowInvoiceTypeID: 4, ShowInvoice: '电子专用发票' },
          { ShowInvoiceTypeID: 2, ShowInvoice: '纸质普通发票' }
        ],
        ProofData: { ProofStatusID: 2 }
      }
    }
  })
  await app.open(create)
  await expect
    .poll(() => app.screen.getByRole('button', { name: '纸质普通发票' }).getAttribute('aria-pressed'))
    .toBe('true')
  await app.tap('电子专用发票')
  await app.see('您的专票资质尚未审核通过')
})

test('invoice form: the invoice of a new order can be changed', async () => {
  const app = await openApp('/page-mall/creat-order/creat-order?goods=1000,1010&detailType=shopcart', { as: 'farmer' })
  await app.tap('请选择发票抬头')
  await app.screen.locator('.popup').getByText('发票抬头', { exact: true }).click()
  await app.tap('王大山')
  await app.screen.locator('.popup').getByText('确定', { exact: true }).click()
  await app.tap('去支付')
  const { CoreOrderID } = await app.at('page-mall/pay-order/pay-order')
  await app.open(
    `/page-invoice/invoice-detail/invoice-detail?CoreOrderID=${CoreOrderID}&pageType=order&InvoiceApplyID=${CoreOrderID}`
  )
  await app.see('订单完成后，我们会为您开具发票')
  await app.see('商品类别')
  await app.tap('修改发票')
  await app.see('王大山')
  await app.tap('发票内容')
  await app.tap('商品明细')
  await app.tap('确定')
  const phone = app.screen.getByPlaceholder('请输入手机号码')
  await phone.fill('13900000009')
  await app.answer('tarvex.order.invoice.modify', { fault: 'lost', times: 2 })
  await app.tap('提交')
  await app.see('未连接到服务器')
  await phone.fill('13800000001')
  await app.tap('提交')
  await app.see('修改成功')
  expect(await app.sent('tarvex.order.invoice.modify', 3)).toMatchObject({
    CoreOrderID,
    ShowInvoiceTypeID: 1,
    InvoiceID: 1,
    InvoiceDetail: { MobileNumber: '13800000001', InvoiceItemTypeID: 2 }
  })
  await app.at('page-invoice/invoice-detail/invoice-detail')
  await app.see('商品明细')
})

test('invoice detail: an application opened from its order can be cancelled, also after a network error', async () => {
  const app = await openApp('/page-mall/order-detail/order-detail?CoreOrderID=26110830', { as: 'farmer' })
  await app.tap('查看发票')
  await app.answer('tarvex.invoice.cancel', { fault: 'broken', times: 1 })
  await app.tap('取消开票')
  await confirmDialog(app)
  await app.see('申请开票')
})

test("invoice form: the company's address and phone can arrive as `Address` and `PhoneNumber`", async () => {
  const InvoiceDetail = {
    InvoiceTitle: '三元朱合作社',
    TitleTypeID: '2',
    InvoiceShowTypeID: '4',
    InvoiceItemTypeID: '2',
    Address: '文圣街1号',
    PhoneNumber: '0536-5200188'
  }
  const app = await openApp('/page-invoice/invoice-create/invoice-create?CoreOrderID=5&pageType=order', {
    as: 'farmer',
    answers: {
      'quelmora.system.config.get': { reply: { Data: { IsInvoiceRequireExtendInfo: 1 } } },
      'tarvex.order.invoice.detail': { reply: { Data: { InvoiceDetail } } }
    }
  })
  await app.see('文圣街1号')
  await app.see('0536-5200188')
})
