import { expect, test } from 'vitest'
import { openApp } from '../../test/app'

const picture = 'photo/corn-1-720x480.jpg'
const film = 'video/field-1.webm'

test.each([
  ['Linux; Android 14) Chrome/120 Mobile Safari/537.36', film, '已保存', false],
  ['Linux; Android 14) Chrome/115 HuaweiBrowser/15.0 Mobile Safari/537.36', picture, '长按图片，即可保存到相册', true],
  ['Linux; Android 14; wv) Version/4.0 Chrome/120 Mobile Safari/537.36', picture, '长按图片，即可保存到相册', true],
  ['Linux; Android 14; wv) Version/4.0 Chrome/120 Mobile Safari/537.36', film, '没有保存', false],
  ['iPhone; CPU iPhone OS 17_2) Version/17.2 Mobile/15E148 Safari/604.1', picture, '长按图片，即可保存到相册', true],
  ['iPhone; CPU iPhone OS 17_2) Mobile/15E148', film, '没有保存', false]
])('saving to the album reports success only if the file is saved: %s, %s', async (phone, path, toast, isShown) => {
  const app = await openApp()
  await app.page.evaluate(name => Object.defineProperty(navigator, 'userAgent', { value: name }), phone)
  const address = await app.call<string>('/src/utils/pictures.ts', 'attachment', path)
  const words = { done: '已保存', failed: '没有保存' }
  expect(await app.call('/src/utils/album.ts', 'saveToAlbum', [address], words)).toBe(toast === '已保存')
  await app.see(toast)
  await expect.poll(() => app.page.locator('.van-image-preview img').count()).toBe(Number(isShown))
})
