import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const confirmation = '/page-mall/creat-order/creat-order?goods=1000,1010&detailType=shopcart'

test('checkout invoice: a special invoice is deselected when a late reply does not allow it', async () => {
  const stat = 'tarvex.invoice.stat.query'
  const title = { InvoiceID: 2, InvoiceTitle: '寿光市三元朱果蔬专业合作社', TitleTypeID: 2 }
  const app = await openApp(confirmation, {
    as: 'farmer',
    storage: { IsInvoicingOrder: 1 },
    answers: {
      [stat]: { delay: 'held' },
      'tarvex.account.invoice.query': {
        reply: {
          Data: {
            InvoiceShowTypeList: [{ ShowInvoiceTypeID: 1, ShowInvoice: '电子普通发票' }],
            InvoiceItemTypeList: [{ InvoiceItemTypeID: 1, InvoiceItemType: '商品类别' }],
            LastOrderInvoiceDetail: { ...title, MemberInvoiceID: 2, InvoiceShowTypeID: 4, InvoiceItemTypeID: 2 },
            ProofData: {},
            SpecialCanApply: 1
          }
        }
      }
    }
  })
  await app.see('电子(商品明细-公司)')
  await app.release(stat)
  await app.gone('电子(商品明细-公司)')
  await app.tap('去支付')
  expect(await app.sent('tarvex.ordercreate.goods.add')).toMatchObject({ IsApplyInvoice: 0 })
})

test('checkout invoice: the order contains the invoice as shown, even if the popup was closed without confirming', async () => {
  const last = 'tarvex.account.invoice.query'
  const title = { InvoiceID: 2, InvoiceTitle: '寿光市三元朱果蔬专业合作社', TitleTypeID: 2 }
  const app = await openApp(confirmation, {
    as: 'farmer',
    storage: { IsInvoicingOrder: 1 },
    answers: {
      [last]: {
        delay: 'held',
        reply: {
          Data: {
            InvoiceShowTypeList: [{ ShowInvoiceTypeID: 1, ShowInvoice: '电子普通发票' }],
            InvoiceItemTypeList: [
              { InvoiceItemTypeID: 1, InvoiceItemType: '商品类别' },
              { InvoiceItemTypeID: 2, InvoiceItemType: '商品明细' }
            ],
            LastOrderInvoiceDetail: {
              ...title,
              MemberInvoiceID: 2,
              InvoiceShowTypeID: 1,
              InvoiceItemTypeID: 1,
              MobileNumber: '13800000001',
              RealName: '王大山'
            }
          }
        }
      }
    }
  })
  const order = 'tarvex.ordercreate.goods.add'
  await app.answer(order, { reply: { ErrMsg: '系统繁忙' }, times: 1 })
  // The title of the last invoice is still being loaded.
  await app.tap('去支付')
  await app.release(last)
  expect(await app.sent(order)).toMatchObject({ InvoiceDetail: { MobileNumber: '13800000001', InvoiceItemTypeID: 1 } })
  await app.gone('系统繁忙')
  await app.tap('电子(商品类别-公司)')
  const popup = app.screen.locator('.popup').filter({ visible: true })
  await popup.getByText('商品类别').click()
  await popup.last().getByText('商品明细').click()
  await popup.last().getByText('确定').click()
  await popup.getByPlaceholder('请输入手机号码').fill('13900000002')
  await popup.first().getByLabel('关闭').click()
  await app.see('电子(商品明细-公司)')
  await app.tap('去支付')
  expect((await app.sent(order, 2)).InvoiceDetail).toEqual({
    MobileNumber: '13900000002',
    InvoiceItemTypeID: 2,
    RealName: '王大山'
  })
})

test('checkout invoice: a member without any titles can order without an invoice', async () => {
  const app = await openApp(confirmation, {
    as: 'farmer',
    answers: {
      'tarvex.invoice.list.query': { reply: { Data: { InvoiceList: null } } },
      'tarvex.account.invoice.query': {
        reply: { Data: { InvoiceShowTypeList: null, InvoiceItemTypeList: null, LastOrderInvoiceDetail: null } }
      }
    }
  })
  await app.sent('tarvex.account.invoice.query')
  await app.tap('去支付')
  expect(await app.sent('tarvex.ordercreate.goods.add')).toMatchObject({ IsApplyInvoice: 0 })
})

test('checkout invoice: a title picked before the options are loaded is ordered with an invoice content', async () => {
  const app = await openApp(confirmation, {
    as: 'farmer',
    answers: {
      'tarvex.account.invoice.query': {
        delay: 'held',
        reply: { Data: { InvoiceItemTypeList: [{ InvoiceItemTypeID: 1, InvoiceItemType: '商品类别' }] } }
      }
    }
  })
  const popup = app.screen.locator('.popup').filter({ visible: true })
  await app.tap('请选择发票抬头')
  await popup.getByText('请选择发票抬头').click()
  await app.tap('王大山')
  await popup.getByLabel('关闭').click()
  await app.tap('去支付')
  await app.release('tarvex.account.invoice.query')
  expect(await app.sent('tarvex.ordercreate.goods.add')).toMatchObject({ InvoiceDetail: { InvoiceItemTypeID: 1 } })
})

test('checkout invoice: a special paper invoice keeps the approved company after opening the title list', async () => {
  const app = await openApp(confirmation, {
    as: 'farmer',
    answers: {
      'tarvex.account.invoice.query': {
        reply: {
          Data: {
            InvoiceShowTypeList: [
              { ShowInvoiceTypeID: 1, ShowInvoice: '电子普通发票' },
              { ShowInvoiceTypeID: 3, ShowInvoice: '纸质专用发票' }
            ],
            InvoiceItemTypeList: [{ InvoiceItemTypeID: 1, InvoiceItemType: '商品类别' }],
            ProofData: { ProofStatusID: 3, CompanyName: '寿光市大山农场' },
            IsNeedVerifyProof: 1,
            SpecialCanApply: 1
          }
        }
      }
    }
  })
  const popup = app.screen.locator('.popup').filter({ visible: true })
  await app.tap('请选择发票抬头')
  await popup.getByText('请选择发票抬头').click()
  await app.tap('王大山')
  await popup.getByText('纸质专用发票').click()
  await popup.getByText('寿光市大山农场').click()
  await app.at('page-invoice/invoice-title/invoice-title')
  await app.see('王大山')
  await app.page.goBack()
  await popup.getByLabel('关闭').click()
  await app.see('电子(商品明细-公司)')
})
