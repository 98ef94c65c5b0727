import { expect, test } from 'vitest'
import { openFixture, type AppOptions } from '../../../test/app'

const openSheet = async (options?: AppOptions) => {
  const app = await openFixture('/src/components/forms/select-adress.fixture.vue', { as: 'farmer', ...options })
  await app.tap('送到：山东省潍坊市')
  await app.see('派送至')
  return app
}

test('delivery region popup: choose a saved address or any county', async () => {
  const app = await openSheet()
  expect(await app.screen.locator('.address[aria-pressed=true]').innerText()).toMatch(
    /当前定位\s*山东省潍坊市寿光市圣城街道农圣街\s*潍坊市 寿光市/
  )
  await app.tap('普集街道农资超市')
  await app.see('送到：陕西省咸阳市武功县普集街道农资超市')

  await app.tap('送到')
  await app.tap('选择其他地址')
  const wheel = (place: number) => app.screen.locator('.van-picker-column').nth(place)
  await wheel(2).getByText('西城区').click()
  await wheel(0).getByText('河北省').click()
  await wheel(1).getByText('唐山市').click()
  await wheel(2).getByText('路北区').click()
  await app.tap('确定')
  await app.see('送到：河北省 唐山市 路北区')
  await app.tap('送到')
  await app.see('选择其他地址')
  expect(await app.screen.locator('.address[aria-pressed=true]').count()).toBe(0)
})

test('delivery region popup: "确定" asks for an address if the list of regions is missing', async () => {
  const app = await openSheet()
  await app.page.evaluate(() => localStorage.removeItem('cityData'))
  await app.tap('选择其他地址')
  await app.tap('确定')
  await app.see('请选择地址')
})
