import { expect, test } from 'vitest'
import { openApp, type App } from '../../test/app'
import { routeText } from '../platform/route-text'

const detail = (CoreOrderID: number) => `/page-mall/order-detail/order-detail?CoreOrderID=${CoreOrderID}`
const confirm = (app: App) => app.page.locator('.van-dialog__confirm').click()

const unknownResult = /没有收到结果。可能已经..成功/

/** Actions whose reply is lost, the taps that send them, and what the screen shows afterwards. */
const cases: [
  action: string,
  path: string,
  act: (app: App) => Promise<unknown>,
  expected: string | RegExp,
  openResult?: (app: App) => Promise<unknown>
][] = [
  [
    'quelmora.coupon.receive',
    '/page-mall/coupon-center/coupon-center',
    app => app.screen.getByRole('listitem').filter({ hasText: '种子专用' }).getByText('立即领取').click(),
    '种子专用',
    app => app.screen.getByRole('listitem').filter({ hasText: '种子专用' }).getByText('去使用').waitFor()
  ],
  [
    'tarvex.address.add',
    '/page-mall/address/address',
    async app => {
      await app.tap('新增收货地址')
      await app.screen
        .getByPlaceholder('请将地址信息粘贴到此处')
        .fill('李建国 13700001234 山东省潍坊市寿光市洛城街道9号')
      await app.tap(/自动\s*识别/)
      await app.see('山东省 潍坊市 寿光市')
      await app.tap('保存')
    },
    '李建国',
    app => app.page.goBack()
  ],
  [
    'tarvex.goodscomment.submit',
    '/page-mall/comment-center/comment-center',
    async app => {
      await app.screen.getByText('去评价').first().click()
      await app.tap('提交评价')
    },
    '非常好',
    async app => {
      await app.page.goBack()
      await app.tap('已评价')
    }
  ]
]

test.each(cases)(
  '%s: after a lost reply a message says that the result is unknown, and the screen shows the real state',
  async (action, path, act, expected, openResult) => {
    const app = await openApp(path, { as: 'farmer', answers: { [action]: { fault: 'lost', times: 1 } } })
    await act(app)
    await app.see(unknownResult)
    await confirm(app)
    await app.gone(unknownResult)
    await openResult?.(app)
    await app.see(expected)
    expect(await app.received(action)).toHaveLength(1)
  }
)

test.each([
  [
    'tarvex.order.cancel',
    26120900,
    async (app: App) => {
      await app.tap('取消订单')
      await app.tap('商品选错了')
      await app.tap('确定')
    },
    '取消原因：商品选错了'
  ],
  [
    'tarvex.order.confirm',
    26120879,
    async (app: App) => {
      await app.tap('确认收货')
      await confirm(app)
    },
    '收货成功'
  ]
])(
  '%s: after a lost reply the screen reports success without sending it again',
  async (action, CoreOrderID, act, expected) => {
    const app = await openApp(detail(CoreOrderID), {
      as: 'farmer',
      answers: { [action]: { fault: 'lost', times: 1 } }
    })
    await act(app)
    await app.see(expected)
    await app.gone('请选择取消的原因（必选）：')
    expect(await app.received(action)).toHaveLength(1)
  }
)

test('order: "确认收货" disappears if the parcel was already marked as received elsewhere', async () => {
  const app = await openApp(detail(26120879), { as: 'farmer' })
  await app.see('确认收货')
  await app.call('/src/api/orders/order.ts', 'confirmOrder', { CoreOrderID: 26120879 })
  await app.tap('确认收货')
  await confirm(app)
  await app.gone('确认收货')
  await app.see('已完成')
})

const replaced = { InvoiceID: 330103, ExchangeReasonID: 1, Memo: '', useInvoiceStyleID: 1 }
test('invoice exchange: a form that is changed after a lost reply is not reported as submitted', async () => {
  const action = 'tarvex.invoice.exchangeinvoice'
  const app = await openApp(routeText('page-invoice/invoice-create/invoice-create', { data: replaced }), {
    as: 'farmer'
  })
  const pickTitle = async (title: string) => {
    await app.tap('发票抬头')
    await app.tap(title)
  }
  await pickTitle('王大山')
  await app.answer(action, { fault: 'lost', times: 1 })
  await app.answer('tarvex.exchangeinvoice.list.get', { fault: 'broken', times: 6 })
  await app.tap('提交')
  await app.see(/请先查看/)
  await confirm(app)
  await app.gone(/请先查看/)
  await pickTitle('寿光市三元朱果蔬专业合作社')
  await app.tap('提交')
  await app.see(/可能与现在填写的不同/)
  expect(await app.received(action)).toHaveLength(1)
})
