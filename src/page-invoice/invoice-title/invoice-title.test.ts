import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const list = '/page-invoice/invoice-title/invoice-title'
const dialogButton = '.van-dialog__confirm'

test('invoice titles: a company from the register is added and made the default; another title is deleted', async () => {
  const app = await openApp(list, {
    as: 'farmer',
    answers: { 'tarvex.invoice.add': { reply: { ErrMsg: '抬头已存在' }, times: 1 } }
  })
  await app.tap('添加发票抬头')
  await app.screen.getByRole('checkbox', { name: '公司' }).click()
  const name = app.screen.getByPlaceholder('公司名称（必填）')
  await name.pressSequentially('寿光市')
  await name.pressSequentially('建')
  await app.tap('寿光市建国家庭农场')
  expect((await app.received('tarvex.fuzzysearch.query')).map(({ params }) => params.Keywords)).toEqual(['寿光市建'])
  expect(await app.received('tarvex.ecicreditcode.get')).toEqual([])
  await app.tap('保存')
  await app.see('抬头已存在')
  await app.screen.getByText('保存').dblclick()
  await app.see('王大山')
  expect(await app.received('tarvex.invoice.add')).toHaveLength(2)

  const card = app.screen.getByRole('listitem').filter({ hasText: '寿光市建国家庭农场' })
  await card.getByText('91370781MA3C8K2X1Y').waitFor()
  await card.getByRole('radio').click()
  await expect.poll(() => card.getByRole('radio').isChecked()).toBe(true)
  await app.screen.getByRole('listitem').filter({ hasText: '王大山' }).getByText('删除').click()
  await app.page.locator(dialogButton).click()
  await app.gone('王大山')
})

test('invoice title form: another company clears the old bank and account, and late replies keep what has been typed', async () => {
  const app = await openApp('/page-invoice/invoice-title-detail/invoice-title-detail?type=edit&id=2', {
    as: 'farmer',
    answers: {
      'quelmora.system.config.get': { reply: { Data: { IsInvoiceRequireExtendInfo: 1 } } },
      'tarvex.fuzzysearch.query': { delay: 'held', times: 1 },
      'tarvex.ecicreditcode.get': {
        delay: 'held',
        reply: { Data: { Detail: { RegisterAddress: '普集街道', BankName: '', AccountNumber: '' } } }
      }
    }
  })
  const name = app.screen.getByPlaceholder('公司名称（必填）')
  await expect.poll(() => name.inputValue()).toBe('寿光市三元朱果蔬专业合作社')
  await name.fill('潍坊丰禾')
  await app.sent('tarvex.fuzzysearch.query')
  await name.fill('武功县普')
  await app.see('武功县普集街道农资超市')
  await app.release('tarvex.fuzzysearch.query')
  await app.tap('武功县普集街道农资超市')
  await app.screen.getByPlaceholder('银行账户').fill('270101')
  await app.release('tarvex.ecicreditcode.get')
  await expect.poll(() => app.screen.getByPlaceholder('公司地址').inputValue()).toBe('普集街道')
  const taxpayer = app.screen.getByPlaceholder('15-20位（企业报销时必填）')
  await expect.poll(() => taxpayer.inputValue()).toBe('91370785MA3C8K2X5Y')
  await taxpayer.fill('9137 0785 MA3C 8K2X 6Y')
  await app.tap('保存')
  expect(await app.sent('tarvex.invoice.detail.modify')).toMatchObject({
    InvoiceID: 2,
    TitleTypeID: 2,
    InvoiceTitle: '武功县普集街道农资超市',
    TaxpayerCode: '91370785MA3C8K2X6Y',
    BankName: '',
    AccountNumber: '270101'
  })
})

test('invoice title picker: for a special invoice only a company can be chosen', async () => {
  const app = await openApp('/page-mall/creat-order/creat-order?goods=1000,1010&detailType=shopcart', { as: 'farmer' })
  await app.tap('请选择发票抬头')
  await app.tap('纸质专用发票')
  await app.screen.locator('.popup').getByText('发票抬头', { exact: true }).click()
  expect(await app.at('page-invoice/invoice-title/invoice-title')).toEqual({ type: 'select', firm: '1' })
  await app.tap('王大山')
  await app.see('开具专票时只能选择企业类型发票抬头')
  await app.tap('寿光市三元朱果蔬专业合作社')
  await app.at('page-mall/creat-order/creat-order')
  await app.screen.locator('.popup').getByText('确定', { exact: true }).click()
  await app.see('电子(商品明细-公司)')
})
