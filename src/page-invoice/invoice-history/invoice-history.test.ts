import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const history = '/page-invoice/invoice-history/invoice-history'
const cards = (app: App) =>
  app.screen.locator('.van-tab__panel-wrapper:not(.van-tab__panel-wrapper--inactive) .invoice-card')
const card = (app: App, text: string) => cards(app).filter({ hasText: text })
const tab = (app: App, name: string) => app.screen.getByRole('tab', { name }).click()
const confirm = (app: App) => app.page.locator('.van-dialog__confirm').click()

test('invoice history: the PDF can be opened, its link copied, and a paper invoice exchanged', async () => {
  const app = await openApp(history, { as: 'farmer' })
  await card(app, '¥1,228.00').getByText('查看详情').click()
  await app.see('共 2 张发票，含 2 个订单')
  await app.tap('查看发票')
  const pdf = app.page.context().waitForEvent('request', request => request.url().endsWith('invoice.pdf'))
  await app.screen.getByText('预览PDF').first().click()
  await pdf
  await app.screen.getByText('复制链接').first().click()
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toMatch(/invoice\.pdf$/)
  await app.page.goBack()
  await app.tap('查看订单')
  await app.see('订单号：26110858')
  await app.page.goBack()
  await app.page.goBack()

  await card(app, '纸质普通发票').getByText('申请换开').click()
  await app.tap('下一步')
  await app.see('请选择换开发票原因')
  await app.tap('换开原因')
  await app.tap('抬头填写错误')
  await app.tap('确定')
  await app.tap('复制地址')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe(
    '财务部 李会计,0536-5200188,山东省 潍坊市 寿光市 商务小区农圣街2号楼1106室'
  )
  await app.screen.getByPlaceholder('请填写换开备注').fill('开给合作社 & "大山"=农场')
  await app.tap('下一步')
  await app.see('若30天内未寄回原发票')
  await app.see('108.00')
  await app.tap('纸质普通发票')
  await app.tap('发票抬头')
  await app.tap('寿光市三元朱果蔬专业合作社')
  await app.tap('提交')
  await confirm(app)
  await app.at('page-invoice/invoice-history/invoice-history')
  expect(await app.sent('tarvex.invoice.exchangeinvoice')).toMatchObject({
    InvoiceID: '330103',
    ExchangeReasonID: 1,
    Memo: '开给合作社 & "大山"=农场',
    useInvoiceStyleID: '1'
  })
  await card(app, '¥108.00').waitFor({ state: 'detached' })
  await tab(app, '换开发票')
  await card(app, '¥108.00').getByText('查看详情').click()
  await app.see('寿光市三元朱果蔬专业合作社')
  await app.see('原发票需邮寄至')
  await app.tap('查看发票')
  await app.see('原发票详情')
  await app.see('¥108.00')
})

test('invoice history: a cancelled return leaves the list, and stays there if the service refuses', async () => {
  const app = await openApp(history, { as: 'farmer' })
  await card(app, '¥189.00').getByText('申请退回').click()
  await app.tap('退回原因')
  await app.tap('重复开票')
  await app.tap('确定')
  await app.screen.getByText('提交').dblclick()
  await app.at('page-invoice/invoice-history/invoice-history')
  await card(app, '¥189.00').waitFor({ state: 'detached' })
  expect((await app.received('tarvex.invoicereturn.apply')).map(({ params }) => params)).toMatchObject([
    { InvoiceID: '330104', ReturnReasonID: 2, Memo: '' }
  ])

  await tab(app, '退回发票')
  await app.answer('tarvex.invoicereturn.cancel', { reply: { ErrMsg: '正在处理，不能取消' }, times: 1 })
  await card(app, '¥189.00').getByText('取消退票').click()
  await confirm(app)
  await app.see('正在处理，不能取消')
  await card(app, '¥189.00').getByText('取消退票').click()
  await confirm(app)
  await card(app, '¥189.00').waitFor({ state: 'detached' })
  await expect.poll(() => cards(app).count()).toBe(2)

  await tab(app, '待开发票')
  await card(app, '待开票').getByText('查看详情').click()
  await app.tap('取消开票')
  await confirm(app)
  await app.at('page-invoice/invoice-history/invoice-history')
  await app.see('暂无开票记录')
})

test('invoice history: if exchanges are switched off, the third tab shows the returns', async () => {
  const app = await openApp(history, {
    as: 'farmer',
    answers: { 'tarvex.invoice.control': { reply: { Data: { CanExchangeInvoice: false, CanReturnInvoice: true } } } }
  })
  await card(app, '¥224.00').getByText('申请退回').waitFor()
  expect(await app.screen.getByText('申请换开').count()).toBe(0)
  await app.screen.getByRole('tab').nth(2).click()
  await card(app, '已退回').waitFor()
})

test('invoice files: a failed download is reported, a broken link shows no files, and the PDF opens without a new window', async () => {
  const screen = '/page-invoice/invoice-corpuscle/invoice-corpuscle'
  const app = await openApp(`${screen}?data=${encodeURIComponent('[{"pdf":"a.pdf","png":"missing.png"}]')}`, {
    as: 'farmer'
  })
  await app.tap('下载图片')
  await app.see('下载失败')
  await app.open(`${screen}?data=%5B%7Bx`)
  await app.see('暂无发票文件')
  await app.page.goBack()
  await app.page.evaluate('window.open = () => null')
  await app.tap('预览PDF')
  await app.page.waitForURL(/a\.pdf$/)
})

test('invoice detail: an invoice without a title still shows its number, orders and recipient', async () => {
  const Data = {
    baseInfo: { InvoiceTitle: '', InvoiceStatusID: 3 },
    InvoiceList: [{ InvoiceNumber: '08812345', InvoiceAmount: 12 }],
    InvoiceCount: 1,
    CoreOrderCount: 2,
    invoiceDelivery: { InvoiceID: 330102, RealName: '王大山' }
  }
  const app = await openApp('/page-invoice/invoice-detail/invoice-detail?invoiceID=330102', {
    as: 'farmer',
    answers: { 'tarvex.invoice.query.detail': { reply: { Data } } }
  })
  for (const text of ['08812345', '共 1 张发票，含 2 个订单', '王大山']) await app.see(text)
  expect(await app.screen.getByText('申请信息').count()).toBe(0)

  await app.answer('tarvex.invoice.query.detail', { reply: { Data: null } })
  await app.open('/page-invoice/invoice-detail/invoice-detail?invoiceID=330102')
  await app.see('暂无发票')
})
