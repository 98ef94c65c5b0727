import { expect, test } from 'vitest'
import { openApp, openFixture } from '../../test/app'
import { pickPictures } from '../../test/pictures'

test('upload: photos are scaled down, lose their metadata, and keep their order', async () => {
  const { page, tap, see, screen } = await openFixture('/src/utils/upload.fixture.vue')
  const photo = async (width: number) => ({
    name: `${width}.png`,
    mimeType: 'image/png',
    buffer: Buffer.from(
      await page.evaluate(size => {
        const canvas = Object.assign(document.createElement('canvas'), { width: size, height: 50 })
        canvas.getContext('2d')!.fillRect(0, 0, size, 50)
        return canvas.toDataURL().split(',')[1]!
      }, width),
      'base64'
    )
  })
  const taken = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 30, height: 30 })
    return canvas.toDataURL('image/jpeg', 0.1).split(',')[1]!
  })
  const place = Buffer.from('\xff\xe1\x00\x0eExif\0\0Weifang'.slice(0, 16), 'latin1')
  const jpeg = Buffer.from(taken, 'base64')
  const small = Buffer.concat([jpeg.subarray(0, 2), place, jpeg.subarray(2)])
  const chooser = page.waitForEvent('filechooser')
  await tap('添加图片')
  await (
    await chooser
  ).setFiles([await photo(2400), { name: 'small.jpg', mimeType: 'image/jpeg', buffer: small }, await photo(40)])
  await see('最多选择2个，已取前2个')
  await screen.locator('img').nth(1).waitFor()
  expect(
    await screen.locator('img').evaluateAll(images =>
      Promise.all(
        images.map(async image => {
          await (image as HTMLImageElement).decode()
          return (image as HTMLImageElement).naturalWidth
        })
      )
    )
  ).toEqual([1600, 30])
  // The metadata would reveal where the photo was taken.
  const source = await screen.locator('img').nth(1).getAttribute('src')
  expect(await page.evaluate(async address => (await fetch(address!)).text(), source)).not.toContain('Exif')
})

test('upload: the service refuses a file that is not a picture, whatever its declared type', async () => {
  const app = await openApp()
  const refused = app.call('/src/api/member/upload.ts', 'uploadImg', {
    pic: `data:image/jpeg;base64,${btoa('<script>')}`,
    servicename: 'member',
    itemname: 'headerimg'
  })
  await expect(refused).rejects.toThrow('tarvex.upload.imgbase64')
  await app.see('图片格式不支持')
})

test('upload: leaving the screen while a picture is being scaled down cancels its upload', async () => {
  const app = await openApp('/pages/my/my', { as: 'farmer' })
  await app.open('/page-person/user-info/user-info')
  // Simulates a slow phone.
  await app.page.evaluate(() => {
    const { postMessage } = Worker.prototype
    Worker.prototype.postMessage = function (...task: unknown[]) {
      Worker.prototype.postMessage = postMessage
      setTimeout(() => Reflect.apply(postMessage, this, task), 1500)
    }
  })
  await pickPictures(app, [1], '我的头像')
  await app.see('处理中')
  await app.page.goBack()
  await app.at('pages/my/my')
  await app.page.waitForTimeout(2500)
  expect(await app.received('tarvex.upload.imgbase64')).toEqual([])
})

test('upload: a network error is shown even if the user has spent a long time in the album', async () => {
  const app = await openFixture('/src/utils/upload.fixture.vue', {
    answers: { 'tarvex.upload.batchimgbase64': { fault: 'broken' } }
  })
  // The browser forgets the tap after some time.
  await app.page.evaluate("Object.defineProperty(navigator, 'userActivation', { value: { isActive: false } })")
  await pickPictures(app, [1])
  await app.see('未连接到服务器')
})

test('upload: a recording is sent as a signed form with an MP3 file; a refusal is shown', async () => {
  const app = await openFixture('/src/utils/upload.fixture.vue', { as: 'farmer', permissions: ['microphone'] })
  const record = async () => {
    await app.tap('录音')
    await app.page.waitForTimeout(2000)
    await app.tap('发送')
  }
  await record()
  const spoken = parseFloat((await (await app.see(/已上传 upload\/1\.mp3/)).textContent())!.split('，')[1]!)
  // The microphone of the tests beeps once a second.
  const heard = await app.page.evaluate(
    async address => {
      const file = await (await fetch(address)).arrayBuffer()
      const size = file.byteLength
      const sound = await new OfflineAudioContext(1, 1, 8000).decodeAudioData(file)
      return { size, duration: sound.duration, loudest: Math.max(...sound.getChannelData(0)) }
    },
    await app.call<string>('/src/utils/pictures.ts', 'attachment', 'upload/1.mp3')
  )
  expect(Math.abs(heard.duration - spoken)).toBeLessThan(0.4)
  expect(heard.loudest).toBeGreaterThan(0.1)
  expect(heard.size / heard.duration).toBeLessThan(2100)
  expect(await app.sent('tarvex.upload.audio')).toMatchObject({
    servicename: 'share',
    DeviceType: 'android',
    BusinessID: '1',
    Content: '叶子发黄\r\n根也烂了'
  })

  await app.answer('tarvex.upload.audio', { reply: { ErrMsg: '语音已满' } })
  await record()
  await app.see('语音已满')
  await app.see('没有上传')
})
