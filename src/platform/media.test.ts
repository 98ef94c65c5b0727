import { expect, test } from 'vitest'
import { openFixture } from '../../test/app'

test('a picked video brings its length and a cover', async () => {
  const { page, tap, see, screen } = await openFixture('/src/platform/media.fixture.vue')
  const chooser = page.waitForEvent('filechooser')
  await tap('添加')
  await (await chooser).setFiles(['public/static/logo.png', 'service/pictures/media/field-1.webm'])
  await see('视频6秒')
  expect(
    await screen.locator('img').evaluateAll(images => images.map(image => (image as HTMLImageElement).naturalWidth > 0))
  ).toEqual([true, true])
})

test('a voice begins where it was left, says where it is, and stops at its end', async () => {
  const app = await openFixture('/src/platform/media.fixture.vue')
  await app.tap('听语音')
  await app.see('共5秒，播到3')
  await app.see('共5秒，停了')
})

test('a sound resumes at its start time in a browser that ignores it before the metadata is loaded', async () => {
  const app = await openFixture('/src/platform/media.fixture.vue')
  await app.page.evaluate(`{
    const { get, set } = Object.getOwnPropertyDescriptor(HTMLMediaElement.prototype, 'currentTime')
    Object.defineProperty(HTMLMediaElement.prototype, 'currentTime', {
      get,
      set(seconds) { if (this.readyState) set.call(this, seconds) }
    })
  }`)
  await app.tap('听语音')
  await app.see('共5秒，播到3')
})
