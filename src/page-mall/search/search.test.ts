import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test("mall search: a guest's word is searched without spaces, and listed once in the history", async () => {
  const app = await openApp('/page-mall/search/search', {
    storage: {
      historyList: [
        { Tag: '地膜', SearchTime: '' },
        { Tag: '水溶肥', SearchTime: '' }
      ]
    }
  })
  const box = app.screen.getByPlaceholder('请输入商品名称')
  await box.fill('  ')
  await box.press('Enter')
  await app.see('请输入关键词')
  await box.fill('水溶 肥')
  await box.press('Enter')
  expect(await app.at('page-mall/product-list/product-list')).toEqual({ keyword: '水溶肥' })
  expect((await app.storage<{ Tag: string }[]>('historyList')).map(({ Tag }) => Tag)).toEqual(['水溶肥', '地膜'])
})
