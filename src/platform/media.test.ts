import { expect, test } from 'vitest'
import { openFixture } from '../../test/app'

test('picking media: a video has its length and a cover', async () => {
  const { page, tap, see, screen } = await openFixture('/src/platform/media.fixture.vue')
  // Like an iPhone, which ignores a new position until `load` has been called.
  await page.evaluate(`{
    const { prototype } = HTMLMediaElement
    const { get, set } = Object.getOwnPropertyDescriptor(prototype, 'currentTime')
    const { load } = prototype, loaded = new WeakSet()
    prototype.load = function () { loaded.add(this); load.call(this) }
    Object.defineProperty(prototype, 'currentTime', {
      get,
      set(seconds) { if (loaded.has(this)) set.call(this, seconds) }
    })
  }`)
  const chooser = page.waitForEvent('filechooser')
  await tap('添加')
  await (await chooser).setFiles(['public/static/logo.png', 'service/pictures/media/field-1.webm'])
  await see('视频6秒')
  expect(
    await screen.locator('img').evaluateAll(images => images.map(image => (image as HTMLImageElement).naturalWidth > 0))
  ).toEqual([true, true])
})

test('picking media: for a photo that browsers cannot open, the message says what to do', async () => {
  const { page, tap, see } = await openFixture('/src/platform/media.fixture.vue')
  const chooser = page.waitForEvent('filechooser')
  await tap('添加')
  await (await chooser).setFiles({ name: 'IMG_1.heic', mimeType: 'image/heic', buffer: Buffer.from('ftypheic') })
  await see(/请在相册里点开，截屏/)
})

test('sound: playing starts at the start time, reports its position and stops at the end', async () => {
  const app = await openFixture('/src/platform/media.fixture.vue')
  await app.tap('听语音')
  await app.see('共5秒，播到3')
  await app.see('共5秒，停了')
})

test('sound: the start time also works in a browser that ignores it before the metadata is loaded', async () => {
  const app = await openFixture('/src/platform/media.fixture.vue')
  // iPhones also ignore it after that if `preload` is "auto".
  await app.page.evaluate(`{
    const { get, set } = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, 'currentTime')
    Object.defineProperty(HTMLMediaElement.prototype, 'currentTime', {
      get,
      set(seconds) { if (this.readyState && this.preload !== 'auto') set.call(this, seconds) }
    })
    self.heard = []
    const { play } = HTMLMediaElement.prototype
    HTMLMediaElement.prototype.play = function () {
      this.addEventListener('timeupdate', () => heard.push(this.currentTime))
      return play.call(this)
    }
  }`)
  await app.tap('听语音')
  await app.see('共5秒，播到3')
  expect(Math.min(...(await app.page.evaluate<number[]>('heard')))).toBeGreaterThan(1.9)
})
