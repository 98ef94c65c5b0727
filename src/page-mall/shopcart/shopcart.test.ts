import { expect, test } from 'vitest'
import { openApp, type App } from '../../../test/app'

const cart = 'page-mall/shopcart/shopcart'
const mark = (app: App, name: string) => app.screen.getByRole('checkbox', { name })
const isTicked = (app: App, name: string) => mark(app, name).first().getAttribute('aria-checked')
const dialogButton = (app: App) => app.page.locator('.van-dialog__confirm').click()

test('counts, packages and promotions follow the cart', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  await app.see('还差13.60元')
  const row = app.screen.locator('.cart-row', { hasText: '平衡型' })
  await row.getByLabel('增加').click()
  // The gift is earned now, and has to be chosen before he can go on.
  await app.see('选择赠品')
  await app.tap('结算(2)')
  await app.see('已满足满赠促销条件，请选择赠品后再去结算')
  await dialogButton(app)
  await row.getByLabel('数量 3').click()
  await app.page.getByLabel('购买数量').fill('0')
  await app.answer('tarvex.mass.tips.get', { reply: { Data: { Tips: '再买3件可享大货价' } }, times: 1 })
  await dialogButton(app)
  await app.see('此商品最小购买数量为1')
  // The box is closed before he reads what the service has to say.
  await app.see('再买3件可享大货价')
  await app.gone('修改购买数量')
  await app.tap('我知道了')
  expect(await app.sent('tarvex.cart.goodscount.customize')).toMatchObject({ Count: 1, PackageID: '' })

  await mark(app, '优惠套装').click()
  await app.see('结算(3)')
  expect(await app.sent('tarvex.cart.check.checked')).toMatchObject({ PackageIDList: [71] })
  await app.tap('编辑商品')
  await app.tap('全选')
  await expect.poll(() => isTicked(app, '园艺锹 旧款清仓')).toBe('true')
  await app.tap('全选')
  await expect.poll(async () => (await app.sent('tarvex.cart.check.unchecked', 2)).PackageIDList).toEqual([])
  await mark(app, '黑地膜').click()
  await app.screen.locator('.cart-bar').getByText('删除').click()
  await app.see('确定将该商品从购物车中删除吗？')
  await dialogButton(app)
  await app.gone('黑地膜')
  await app.see('编辑商品')
})

test('a tick shows at once, only the last of quick taps is sent, and a refused one goes back', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  await app.answer('tarvex.cart.check.unchecked', { delay: 'held', times: 1 })
  await mark(app, '草铵膦').click()
  for (const name of ['微喷管', 'SK5修枝剪']) await mark(app, name).click()
  expect(await isTicked(app, 'SK5修枝剪')).toBe('true')
  await app.release('tarvex.cart.check.unchecked')
  await app.see('结算(5)')
  expect((await app.received('tarvex.cart.check.checked')).length).toBe(2)

  await app.answer('tarvex.cart.check.unchecked', { reply: { Status: 'Failed', ErrMsg: '服务繁忙' }, times: 1 })
  await mark(app, '草铵膦').click()
  await app.see('服务繁忙')
  await expect.poll(() => isTicked(app, '草铵膦')).toBe('true')
})

test('a tick made while the cart comes back is not lost', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  await app.see('结算(2)')
  await app.answer('tarvex.cart.list.get', { delay: 'held', times: 1 })
  await mark(app, '微喷管').click()
  await app.sent('tarvex.cart.list.get', 2)
  await mark(app, 'SK5修枝剪').click()
  await app.release('tarvex.cart.list.get')
  await app.see('结算(4)')
  for (const name of ['微喷管', 'SK5修枝剪']) expect(await isTicked(app, name)).toBe('true')

  // Nor one that is on its way while an earlier reading comes.
  await app.answer('tarvex.cart.list.get', { delay: 'held', times: 1 })
  await app.call('/src/platform/pages.ts', 'refreshTop')
  await app.sent('tarvex.cart.list.get', 4)
  await app.answer('tarvex.cart.check.unchecked', { delay: 'held', times: 1 })
  await mark(app, '黑地膜').click()
  await app.release('tarvex.cart.list.get')
  await app.page.waitForTimeout(300)
  expect(await isTicked(app, '黑地膜')).toBe('true')
  await app.release('tarvex.cart.check.unchecked')
  await app.see('结算(5)')
})

test('who goes on at once comes to no order without what he has just ticked', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  await app.see('结算(2)')
  await app.answer('tarvex.cart.check.unchecked', { reply: { ErrMsg: '服务繁忙' }, delay: 'held', times: 1 })
  await mark(app, '微喷管').click()
  await app.tap('结算(2)')
  await app.release('tarvex.cart.check.unchecked')
  await app.see('服务繁忙')
  await expect.poll(() => isTicked(app, '微喷管')).toBe('false')
  await app.page.waitForTimeout(300)
  await app.at(cart)

  // On a line that gives no sign he hears why, and goes on with what the service has.
  await app.answer('tarvex.cart.check.unchecked', { delay: 'held', times: 1 })
  await mark(app, '微喷管').click()
  await app.tap('结算(2)')
  await app.see('未连接到服务器')
  await app.gone('加载中')
  await app.tap('结算(2)')
  await app.at('page-mall/creat-order/creat-order')
})

test('every quick tap counts once, also one whose reply was lost', async () => {
  const more = 'tarvex.cart.goodscount.incr'
  const app = await openApp(cart, { as: 'farmer' })
  const row = app.screen.locator('.cart-row', { hasText: '平衡型' })
  await row.getByLabel('数量 2').waitFor()
  await app.answer(more, { delay: 'held', fault: 'lost', times: 1 })
  for (let tap = 0; tap < 3; tap++) await row.getByLabel('增加').click()
  await expect.poll(() => app.control({ release: more })).toBe(true)
  await row.getByLabel('数量 5').waitFor()
  expect((await app.received(more)).length).toBe(3)

  // Nor can the cart be read now: it comes by itself.
  await app.answer(more, { fault: 'lost', times: 1 })
  await app.answer('tarvex.cart.list.get', { fault: 'broken', times: 2 })
  await row.getByLabel('增加').click()
  await app.see('未连接到服务器')
  await row.getByLabel('数量 6').waitFor()
})

test('who goes on after a moment without a line orders what the service has', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  await app.see('结算(2)')
  await app.answer('tarvex.cart.goodscount.incr', { fault: 'broken', times: 1 })
  await app.answer('tarvex.cart.list.get', { fault: 'broken', times: 2 })
  await app.screen.locator('.cart-row', { hasText: '阿维菌素' }).getByLabel('增加').click()
  await app.see('未连接到服务器')
  await app.tap('结算(2)')
  await app.at('page-mall/creat-order/creat-order')
})

test('who taps while the cart still comes back after a lost connection is not passed over', async () => {
  const app = await openApp(cart, { as: 'farmer' })
  const row = app.screen.locator('.cart-row', { hasText: '平衡型' })
  await row.getByLabel('数量 2').waitFor()
  await app.answer('tarvex.cart.list.get', { delay: 1000, times: 1 })
  await app.page.context().setOffline(true)
  await row.getByLabel('增加').click()
  await app.see('未连接到服务器')
  await app.page.waitForTimeout(300)
  await app.page.context().setOffline(false)
  for (let tap = 0; tap < 2; tap++) await row.getByLabel('增加').click()
  await row.getByLabel('数量 4').waitFor()
})

test('who comes back into the cart finds what was still on its way when he left', async () => {
  const more = 'tarvex.cart.goodscount.incr'
  const app = await openApp('/pages/index/index', { as: 'farmer' })
  const row = app.screen.locator('.cart-row', { hasText: '微喷管' })
  await app.open(cart)
  await app.answer(more, { delay: 'held', times: 1 })
  for (let tap = 0; tap < 2; tap++) await row.getByLabel('增加').click()
  await app.page.goBack()
  await app.at('pages/index/index')
  await app.open(cart)
  await row.getByLabel('数量 1').waitFor()
  await app.release(more)
  await row.getByLabel('数量 3').waitFor()
})

test('an empty cart leads to the shop', async () => {
  const app = await openApp(cart, { as: 'newcomer' })
  await app.see('购物车空空如也')
  await app.tap('开始购物')
  await app.at('page-mall/product-type/product-type')
})

test('what the service has to say of the cart does not lie over the order of who has gone on', async () => {
  const tips = 'tarvex.mass.tips.get'
  const app = await openApp(cart, { as: 'farmer' })
  await app.see('还差13.60元')
  await app.answer(tips, { delay: 'held', reply: { Data: { Tips: '再买3件可享大货价' } } })
  await app.screen.locator('.cart-row', { hasText: 'SK5修枝剪' }).getByLabel('增加').click()
  await app.sent(tips)
  await app.tap(/^结算/)
  await app.at('page-mall/creat-order/creat-order')
  await app.see('去支付')
  await app.release(tips)
  await app.page.waitForTimeout(300)
  expect(await app.page.getByText('再买3件可享大货价').count()).toBe(0)
})
