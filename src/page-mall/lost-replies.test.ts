import { expect, test } from 'vitest'
import { openApp, type App } from '../../test/app'
import { routeText } from '../platform/route-text'

const detail = (CoreOrderID: number) => `/page-mall/order-detail/order-detail?CoreOrderID=${CoreOrderID}`
const confirm = (app: App) => app.page.locator('.van-dialog__confirm').click()

/** What a person does, and what he sees when the service has done it. */
const cases: [action: string, path: string, act: (app: App) => Promise<unknown>, seen: string | RegExp][] = [
  [
    'tarvex.order.cancel',
    detail(26120900),
    async app => {
      await app.tap('取消订单')
      await app.tap('商品选错了')
      await app.tap('确定')
    },
    '取消原因：商品选错了'
  ],
  [
    'tarvex.order.confirm',
    detail(26120879),
    async app => {
      await app.tap('确认收货')
      await confirm(app)
    },
    '收货成功'
  ],
  [
    'quelmora.coupon.receive',
    '/page-mall/coupon-center/coupon-center',
    app => app.screen.getByRole('listitem').filter({ hasText: '种子专用' }).getByText('立即领取').click(),
    '成功领取优惠券'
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
      await app.at('page-mall/address/address')
    },
    '李建国'
  ],
  [
    'tarvex.address.delete',
    '/page-mall/address/address',
    async app => {
      await app.screen.getByRole('listitem').filter({ hasText: '王小海' }).getByText('删除').click()
      await confirm(app)
      await app.gone('王小海')
    },
    '王大山'
  ],
  [
    'tarvex.goodscomment.submit',
    '/page-mall/comment-center/comment-center',
    async app => {
      await app.screen.getByText('去评价').first().click()
      await app.tap('提交评价')
      await app.at('page-mall/comment-center/comment-center')
      await app.tap('已评价')
    },
    '非常好'
  ]
]

test.each(cases)('%s is done once, though its reply was lost', async (action, path, act, seen) => {
  const app = await openApp(path, { as: 'farmer', answers: { [action]: { fault: 'lost', times: 1 } } })
  await act(app)
  await app.see(seen)
  expect(await app.received(action)).toHaveLength(1)
})

test('a parcel that was received elsewhere is not asked for again', async () => {
  const app = await openApp(detail(26120879), { as: 'farmer' })
  await app.see('确认收货')
  await app.call('/src/api/orders/order.ts', 'confirmOrder', { CoreOrderID: 26120879 })
  await app.tap('确认收货')
  await confirm(app)
  await app.gone('确认收货')
  await app.see('已完成')
})

const pickTitle = async (app: App, title: string) => {
  await app.tap('发票抬头')
  await app.tap(title)
}
/** Notes the signs of the next picture code, and types them. */
async function readCode(app: App): Promise<void> {
  const code = await app.page.evaluate(() => {
    const signs: string[] = []
    const pen = CanvasRenderingContext2D.prototype
    const { fillText } = pen
    pen.fillText = function (sign, x, y) {
      signs.push(sign)
      fillText.call(this, sign, x, y)
    }
    document.querySelector<HTMLElement>('.page.top canvas')!.click()
    pen.fillText = fillText
    return signs.join('')
  })
  await app.screen.getByPlaceholder('请输入图片验证码').fill(code)
}
const replaced = { InvoiceID: 330103, ExchangeReasonID: 1, Memo: '', useInvoiceStyleID: 1 }

/** Where it is looked for, what the person writes at first and then, and what he finds after he was told. */
const changes: [
  action: string,
  list: string,
  path: string,
  write: (app: App, text: string) => Promise<unknown>,
  texts: [string, string],
  button: string,
  found: string
][] = [
  [
    'tarvex.coupon.exchange',
    'tarvex.mycoupon.list.get',
    '/page-mall/coupon-exchange/coupon-exchange',
    async (app, code) => {
      await app.screen.getByPlaceholder('请输入优惠券兑换码').fill(code)
      await readCode(app)
    },
    ['FENGSHOU2026', 'FENGSHOU2027'],
    '兑换优惠券',
    '换一张'
  ],
  [
    'tarvex.goodscomment.submit',
    'tarvex.finishedcomment.list.get',
    '/page-mall/comment-detail/comment-detail?type=add&CoreOrderID=26120872&OrderGoodsID=261208721',
    (app, text) => app.screen.getByPlaceholder('请输入您的评价').fill(text),
    ['好用', '不好用'],
    '提交评价',
    '好用'
  ],
  [
    'tarvex.invoice.applynewinvoice',
    'tarvex.invoiceapply.wait.get',
    '/page-invoice/invoice-create/invoice-create?CoreOrderStr=26110893&totalCost=540.00',
    pickTitle,
    ['王大山', '寿光市三元朱果蔬专业合作社'],
    '提交',
    '王大山'
  ],
  [
    'tarvex.invoice.exchangeinvoice',
    'tarvex.exchangeinvoice.list.get',
    routeText('page-invoice/invoice-create/invoice-create', { data: replaced }),
    pickTitle,
    ['王大山', '寿光市三元朱果蔬专业合作社'],
    '提交',
    '王大山'
  ],
  [
    'tarvex.invoicereturn.apply',
    'tarvex.returninvoice.list.get',
    '/page-invoice/invoice-return/invoice-return?invoiceID=330104&type=invoice_return&InvoiceStyleID=1',
    async (app, reason) => {
      await app.tap('退回原因')
      await app.tap(reason)
      await app.tap('确定')
    },
    ['重复开票', '其他原因'],
    '提交',
    '申请信息'
  ]
]
test.each(changes)(
  '%s: what is changed after a lost reply is not said to be done',
  async (action, list, path, write, [first, then], button, found) => {
    const app = await openApp(path, { as: 'farmer' })
    await write(app, first)
    await app.answer(action, { fault: 'lost', times: 1 })
    await app.answer(list, { delay: 0, times: 1 })
    await app.answer(list, { fault: 'broken', times: 6 })
    await app.tap(button)
    await app.see(/请先确认/)
    await confirm(app)
    await app.gone(/请先确认/)
    await write(app, then)
    await app.tap(button)
    await app.see(/可能与现在填写的不同/)
    await confirm(app)
    await app.gone(/可能与现在填写的不同/)
    await app.see(found)
    expect(await app.received(action)).toHaveLength(1)
  }
)
