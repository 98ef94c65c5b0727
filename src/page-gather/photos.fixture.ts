import type { App } from '../../test/app'

const picture = Buffer.from(
  '/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAFA3PEY8MlBGQUZaVVBfeMiCeG5uePWvuZHI////////////////////////////////////////////////////2wBDAVVaWnhpeOuCguv/////////////////////////////////////////////////////////////////////////wAARCAABAAEDASIAAhEBAxEB/8QAFAABAAAAAAAAAAAAAAAAAAAAAP/EABQQAQAAAAAAAAAAAAAAAAAAAAD/xAAVAQEBAAAAAAAAAAAAAAAAAAACA//EABQRAQAAAAAAAAAAAAAAAAAAAAD/2gAMAwEAAhEDEQA/AACYP//Z',
  'base64'
)

/** Returns a photo with a phone model in its EXIF tags, or without tags if `model` is empty. Each name gives another file. */
export function photo(name: string, model = 'P60') {
  const text = Buffer.from(`${model} \0`)
  const tiff = Buffer.alloc(26)
  tiff.write('II*\0\x08\0\0\0\x01\0', 'latin1')
  tiff.writeUInt16LE(0x110, 10)
  tiff.writeUInt16LE(2, 12)
  tiff.writeUInt32LE(text.length, 14)
  tiff.writeUInt32LE(26, 18)
  const segment = (marker: number, content: Buffer) =>
    Buffer.concat([Buffer.from([0xff, marker, (content.length + 2) >> 8, (content.length + 2) & 255]), content])
  const parts = [
    picture.subarray(0, 2),
    ...(model ? [segment(0xe1, Buffer.concat([Buffer.from('Exif\0\0'), tiff, text]))] : []),
    segment(0xfe, Buffer.from(name)),
    picture.subarray(2)
  ]
  return { name: `${name}.jpg`, mimeType: 'image/jpeg', buffer: Buffer.concat(parts) }
}

export async function pick(app: App, ...photos: ReturnType<typeof photo>[]): Promise<void> {
  const [chooser] = await Promise.all([
    app.page.waitForEvent('filechooser'),
    app.screen.getByLabel('添加图片').filter({ visible: true }).click()
  ])
  await chooser.setFiles(photos)
}
