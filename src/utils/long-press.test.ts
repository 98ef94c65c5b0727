import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test('long press on an address: copies it once, when the finger is lifted, and does not count as a tap', async () => {
  const app = await openApp(
    '/page-sales/apply-goods/apply-goods?WorkOrderTypeID=3&CoreOrderID=26120816&OrderGoodsID=261208161',
    { as: 'farmer' }
  )
  await app.page.evaluate(`{
    self.copied = []
    navigator.clipboard.writeText = async () => { copied.push(event?.type) }
  }`)
  await app.page.locator('.van-picker').waitFor()
  await app.tap('确定')
  const address = app.screen.locator('.adress-view .body').last()
  await address.scrollIntoViewIfNeeded({ timeout: 5000 })
  const { x, y } = (await address.boundingBox())!
  await app.finger([x + 60, y + 20], undefined, 700)
  await app.see('复制成功')
  expect(await app.page.evaluate('copied')).toEqual(['touchend'])
  await app.at('page-sales/apply-goods/apply-goods')
})
