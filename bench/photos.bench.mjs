import { mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { longestAfter } from './longest-after.mjs'
import { median } from './median.mjs'

/** Picks ten photos of a phone's usual size and uploads them. */
export default async function ({ phone, url, report }) {
  const { page, context, devtools, rate } = await phone({ slowLine: false })
  const folder = mkdtempSync(join(tmpdir(), 'photos-'))
  await page.goto(`${url}bench/app.html#/Photos`)
  await page.waitForFunction(() => window.shownAt)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  const photo = await page.evaluate(async () => {
    const canvas = new OffscreenCanvas(4000, 3000)
    const brush = canvas.getContext('2d')
    const noise = brush.createImageData(4000, 3000)
    for (let at = 0; at < noise.data.length; at++) noise.data[at] = at % 4 === 3 ? 255 : 96 + Math.random() * 80
    brush.putImageData(noise, 0, 0)
    return [...new Uint8Array(await (await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.82 })).arrayBuffer())]
  })
  const files = Array.from({ length: 10 }, (_, place) => join(folder, `photo-${place}.jpg`))
  for (const file of files) writeFileSync(file, Buffer.from(photo))
  await devtools.send('Emulation.setCPUThrottlingRate', { rate })

  const upload = async () => {
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: '添加图片' }).click()
    await (await chooser).setFiles(files)
    await page.waitForFunction(() => document.querySelector('main > p'), null, { timeout: 300000, polling: 500 })
  }
  const longest = []
  for (let time = 0; time < 3; time++) {
    await page.reload()
    await page.waitForTimeout(4000)
    longest.push(await longestAfter(page, upload, 500, 1))
  }
  report(
    `longest task from the pick of ten photos of ${Math.round(photo.length / 1e6)} MB to the end of their upload`,
    median(longest),
    50,
    'ms'
  )
  await context.close()
  rmSync(folder, { recursive: true })
}
