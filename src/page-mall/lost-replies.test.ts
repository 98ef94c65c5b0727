import { expect, test } from 'vitest'
import { openApp, type App } from '../../test/app'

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
