import { expect, test } from 'vitest'
import { openApp } from './app'

test('built app: works in a subfolder of the web server', async () => {
  const { page, see } = await openApp('/pages/index/index')
  await page.context().route(/\/(shop|assets)\//, async route => {
    const url = route.request().url()
    if (url.includes('/shop/')) await route.fulfill({ response: await route.fetch({ url: url.replace('shop/', '') }) })
    else await route.fulfill({ status: 404 })
  })
  await page.goto(new URL('/shop/#/page-mall/product-type/product-type', page.url()).href)
  await see('肥料农具')
  expect(new URL(page.url()).pathname).toBe('/shop/')
})
