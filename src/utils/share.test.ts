import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

test('sharing: a card opens the home tab by default; a message appears only if the chat app is missing', async () => {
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

test('sharing in a browser: the link opens the same item; without a share function it is copied', async () => {
  const route = '/page-module/product-detail/product-detail'
  const app = await openApp(`${route}?GoodsID=52801&InnerBuyID=0`, { as: 'farmer', phone: 'web' })
  const link = new URL(`#${route}?GoodsID=52801&InnerBuyID=0&InviterMemberID=1001`, app.page.url()).href
  await app.screen.getByRole('button', { name: '分享' }).click()
  await app.page.evaluate('navigator.share = undefined')
  // Older web views refuse this: then the selected text is copied.
  await app.page.evaluate('navigator.clipboard.writeText = () => Promise.reject(new Error())')
  await app.tap('微信好友')
  await app.see('链接已复制，可发送给好友')
  expect(await app.page.evaluate('navigator.clipboard.readText()')).toBe(link)

  await app.page.evaluate('navigator.share = async card => { window.shared = card }')
  await app.tap('微信好友')
  await expect.poll(() => app.page.evaluate('window.shared')).toMatchObject({ url: link })
})

test('sharing in a browser: without a share function, a poster is shown for a long press', async () => {
  const app = await openApp('/page-module/invite-poster/invite-poster', { as: 'farmer', phone: 'web' })
  await app.page.evaluate('navigator.share = undefined')
  await app.tap('分享海报')
  await app.see('长按图片，即可发送给好友')
  await app.page.locator('.van-image-preview img').first().waitFor()
})

test.each(['/page-module/mass-topic/mass-topic', '/page-module/experience/experience-list'])(
  'sharing: the card of %s opens the same campaign',
  async route => {
    const pageParams = { PromotionID: 7, TopicTitle: '春耕集采' }
    const app = await openApp(`${route}?pageParams=${encodeURIComponent(JSON.stringify(pageParams))}`, { as: 'farmer' })
    await app.screen.getByRole('button', { name: '分享' }).click()
    await app.see(`${route}?pageParams=${encodeURIComponent(JSON.stringify(pageParams))}&PromotionID=7`)
  }
)
