import { test } from 'vitest'
import { openApp } from './app'
const close = async (a: Awaited<ReturnType<typeof openApp>>) => { await a.page.getByLabel('关闭').last().click() }
test('look', async () => {
  const a = await openApp('/pages/mall/mall', { as: 'farmer', answers: { 'tarvex.showcategorygoods.list.get': { delay: 2500, times: 1 }, 'tarvex.promotion.topic.ongoing.list.get': { delay: 2500, times: 1 } } })
  await a.page.waitForTimeout(1200)
  await a.page.screenshot({ path: `/tmp/mall-1.png` })
  await close(a)
  await a.tap('商品明细')
  await a.page.waitForTimeout(900)
  await a.page.screenshot({ path: `/tmp/mall-2.png` })
  await a.page.getByLabel('关闭').last().click()
  await a.page.waitForTimeout(600)
  await a.screen.getByLabel('加入购物车').first().click()
  await a.page.waitForTimeout(900)
  await a.page.screenshot({ path: `/tmp/mall-3.png` })
})
test('small', async () => {
  const a = await openApp('/pages/mall/mall', { as: 'farmer', size: { width: 320, height: 568 } })
  await close(a)
  await a.page.waitForTimeout(500)
  await a.page.screenshot({ path: `/tmp/mall-4.png` })
  await a.tap('商品明细')
  await a.page.waitForTimeout(900)
  await a.page.screenshot({ path: `/tmp/mall-5.png` })
})
test('none', async () => {
  const a = await openApp('/pages/mall/mall', { answers: { 'tarvex.showcategorygoods.list.get': { reply: { Data: {} } }, 'tarvex.promotion.topic.ongoing.list.get': { reply: { Data: { ActivityList: [] } } } } })
  await a.page.waitForTimeout(1200)
  await a.page.screenshot({ path: `/tmp/mall-6.png` })
})
