import { test } from 'vitest'
import { openApp, openFixture, type App, type AppOptions } from './app'

const small = { width: 320, height: 640 }
const shot = async (app: App, name: string, wait = 600) => { await app.page.waitForTimeout(wait); await app.page.screenshot({ path: `/tmp/r2/${name}.png` }) }
const fx = (name: string, o: AppOptions) => openFixture(`/src/components/${name}.fixture.vue`, o)

for (const [tag, size] of [['n', undefined], ['s', small]] as const) {
  const o: AppOptions = { as: 'farmer', size }
  test(`hours ${tag}`, async () => {
    const app = await fx('working-hours', o)
    await app.tap('09:00到18:00')
    await shot(app, `hours-${tag}-1`)
    await app.tap('取消')
    await app.page.waitForTimeout(400)
    await app.tap('10月到次年3月')
    await shot(app, `hours-${tag}-2`)
  })
  test(`more ${tag}`, async () => {
    const app = await fx('read-more', o)
    await shot(app, `more-${tag}-1`)
    await app.tap('谢谢分享')
    await shot(app, `more-${tag}-2`)
  })
  test(`viewer ${tag}`, async () => {
    const app = await fx('viewer', o)
    await app.tap('第1个')
    await shot(app, `viewer-${tag}-1`)
    await app.page.mouse.click(100, 100)
    await app.tap('第2个')
    await shot(app, `viewer-${tag}-2`)
    await app.screen.getByLabel('关闭').click()
    await app.tap('看视频')
    await shot(app, `viewer-${tag}-3`)
  })
  test(`lists ${tag}`, async () => {
    await shot(await fx('mix-list', o), `mix-${tag}`, 1500)
    await shot(await fx('evaluate-list', o), `eval-${tag}`, 1500)
    await shot(await fx('price-view', o), `price-${tag}`, 1000)
    await shot(await fx('scroll-view', o), `scroll-${tag}`, 1000)
    const app = await fx('select-adress', o)
    await app.tap('送到')
    await shot(app, `addr-${tag}-1`, 1000)
    await app.tap('选择其他地址')
    await shot(app, `addr-${tag}-2`, 1000)
  })
  test(`quick ${tag}`, async () => {
    const app = await fx('quick-add', o)
    const tapCart = (goods: string) => app.screen.locator('.product', { hasText: goods }).getByLabel('加入购物车').click()
    const close = async () => { await app.screen.getByRole('dialog').getByText('取消').last().click(); await app.page.waitForTimeout(500) }
    await tapCart('SK5修枝剪')
    await shot(app, `quick-${tag}-1`, 1000)
    await close()
    await tapCart('电动喷雾器')
    await shot(app, `quick-${tag}-2`, 1000)
    await close()
    await tapCart('番茄套餐')
    await shot(app, `quick-${tag}-3`, 1000)
  })
  test(`list ${tag}`, async () => {
    const app = await fx('product-list', o)
    await app.tap('换排列')
    await shot(app, `plist-${tag}-1`, 1000)
    await app.tap('积分')
    await shot(app, `plist-${tag}-2`, 1000)
    await app.tap('换排列')
    await app.screen.locator('.product', { hasText: 'SK5修枝剪' }).getByLabel('加入购物车').click().catch(() => {})
    await shot(app, `plist-${tag}-3`, 2000)
  })
}
