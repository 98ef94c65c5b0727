import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('visibility settings: each item has its own switch, and "保存" says that it is not supported', async () => {
  const app = await openApp('/page-exchange/info-set/info-set', { as: 'farmer' })
  await app.tap('抖音号')
  expect(await app.screen.locator('.item').allInnerTexts()).toEqual([
    '手机号码\n隐藏',
    '抖音号\n显示',
    '快手号\n隐藏',
    '个人介绍\n隐藏'
  ])
  await app.tap('保存')
  await app.see('暂不支持保存')
})
