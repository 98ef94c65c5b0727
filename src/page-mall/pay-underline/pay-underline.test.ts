import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('bank transfer: "复制" copies the whole account', async () => {
  const app = await openApp('/page-mall/pay-underline/pay-underline?coreOrderID=26120900', { as: 'farmer' })
  await app.see('注：请务必在转账附言中注明订单编号：26120900。')
  await app.screen.getByRole('button', { name: '复制', exact: true }).click()
  await app.see('复制成功')
  expect(await app.page.evaluate(() => navigator.clipboard.readText())).toBe(
    '账户：丰禾农业服务有限公司 账号：1500 1010 4000 12345 开户行：农业银行寿光市支行'
  )
  await app.tap('对公账户')
  await app.gone('中国农业银行')
  await app.tap('切换至线上支付')
  expect(await app.at('page-mall/pay-order/pay-order')).toEqual({ CoreOrderID: '26120900' })
})
