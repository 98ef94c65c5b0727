import { expect, test } from 'vitest'
import { openApp, openFixture } from '../../../test/app'

const fixture = '/src/components/goods-detail/goods-detail.fixture.vue'

test('item inside another screen: choose, add to the cart, change the address, then open the next item', async () => {
  const app = await openFixture(fixture, { as: 'farmer' })
  await app.tap('看商品52801')
  await app.see('大量元素水溶肥 平衡型20-20-20')
  await app.screen.locator('.goods-bar').getByText('加入购物车').click()
  await app.tap('10kg')
  await app.see('￥89.00')
  await app.screen.locator('.popup .popup').getByRole('button', { name: '加入购物车' }).click()
  await app.see('添加成功')
  expect(await app.sent('tarvex.cart.info.add')).toMatchObject({ GoodsID: 52802, InnerBuyID: 0, BuyNow: 0 })

  // A tapped address is marked, and the list stays open.
  await app.tap('送至')
  await app.tap('普集街道农资超市')
  await expect.poll(() => app.screen.locator('.address[aria-pressed=true]').innerText()).toContain('普集街道')
  await app.page.goBack()
  await app.gone('派送至')

  // A tap on the selected tab returns to the start of its section.
  const area = app.screen.locator('.area')
  await area.evaluate(element => element.scrollTo(0, 300))
  await app.screen.getByRole('tab', { name: '商品', selected: true }).click()
  await expect.poll(() => area.evaluate(element => element.scrollTop)).toBe(0)

  await area.evaluate(element => element.scrollTo(0, 760))
  await app.screen.getByRole('tab', { name: '评价' }).click()
  await app.see('查看全部')
  // The tab stays selected when a finger moves the screen slightly.
  await app.page.waitForTimeout(1200)
  await area.evaluate(element => element.scrollBy(0, -4))
  await app.page.waitForTimeout(100)
  expect(await app.screen.getByRole('tab', { name: '评价' }).getAttribute('aria-selected')).toBe('true')
  await app.screen.getByRole('button', { name: '关闭' }).last().click()
  await app.tap('看商品53001')
  await app.see('硫酸钾型复合肥 15-15-15')
})

test('item over the chat: lost requests are repeated, and the chosen count stays', async () => {
  const coupons = 'tarvex.goods.coupon.list'
  const app = await openApp('/page-exchange/chat/chat?ChatGroupID=1', {
    as: 'neighbour',
    storage: { chat_1: 1 },
    messaging: true,
    answers: { [coupons]: { fault: 'broken', times: 2 } }
  })
  await app.screen.getByLabel('更多').click()
  await app.tap('选择农资')
  await app.screen.getByPlaceholder('请输入农资名称').fill('磷酸二氢钾')
  await app.page.keyboard.press('Enter')
  await app.screen.locator('.farm-input', { hasText: '磷酸二氢钾' }).first().click()
  await app.screen.locator('.goods-bar').getByText('加入购物车').click()
  const count = app.screen.getByLabel('数量')
  await app.screen.getByLabel('增加').click()
  const chosen = await count.inputValue()
  await app.sent(coupons, 3)
  await app.page.waitForTimeout(500)
  expect(await count.inputValue()).toBe(chosen)
})
