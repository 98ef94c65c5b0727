import { test } from 'vitest'
import { openApp } from '../../test/app'

test('a card opens the home tab by default; only a phone without the chat app is told so', async () => {
  const app = await openApp('/page-person/follow/follow', { as: 'farmer' })
  const share = () => app.call('/src/utils/share.ts', '$appShare', { summary: '番茄' })
  const cancelled = share()
  await app.see('/pages/index/index')
  await app.tap('取消')
  await cancelled
  const failed = share()
  await app.tap('没有安装微信')
  await app.see('请先安装微信APP')
  await app.tap('我知道了')
  await failed
})
