// Measures how fast the app is on a cheap phone: CPU slowed four times, a slow 4G line. `npm run bench`
import { rmSync, writeFileSync } from 'node:fs'
import { argv, exit } from 'node:process'
import { gzipSync } from 'node:zlib'
import { chromium } from 'playwright-core'
import { build, preview } from 'vite'
import { findChromium } from '../scripts/chromium.mjs'

const outDir = 'dist/bench'
const rows = []
const median = values => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]
const report = (what, value, limit, unit) => rows.push({ what, measured: `${value.toFixed(unit === '×' ? 2 : 0)} ${unit}`, limit: `${limit} ${unit}`, ok: value <= limit ? 'yes' : 'NO' })

const compressed = { name: 'compressed', configurePreviewServer({ middlewares }) { middlewares.use(compress) } }

/** Sends scripts and styles as a real host does. */
function compress(_request, response, next) {
  const end = response.end.bind(response)
  const parts = []
  response.write = part => parts.push(Buffer.from(part)) > 0
  response.end = part => {
    if (part && typeof part !== 'function') parts.push(Buffer.from(part))
    const body = Buffer.concat(parts)
    const isText = /javascript|css|html|json|svg/.test(String(response.getHeader('content-type')))
    if (!isText || response.headersSent) return end(body)
    const small = gzipSync(body)
    response.setHeader('content-encoding', 'gzip')
    response.setHeader('content-length', small.length)
    return end(small)
  }
  next()
}

await build({ logLevel: 'warn', build: { outDir } })
await build({ logLevel: 'warn', build: { outDir, emptyOutDir: false, rolldownOptions: { input: 'bench/empty.html' } } })
await build({ logLevel: 'warn', build: { outDir, emptyOutDir: false, rolldownOptions: { input: 'bench/lists.html' } } })
const server = await preview({ logLevel: 'error', build: { outDir }, preview: { port: 0 }, plugins: [compressed] })
const url = server.resolvedUrls.local[0]
const browser = await chromium.launch({ executablePath: findChromium(), args: ['--enable-precise-memory-info', '--js-flags=--expose-gc'] })

/** A page on a slow phone; `slow` false leaves the network as it is. */
async function phone({ slowLine = true } = {}) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  // The browser's own "Slow 4G".
  if (slowLine) await devtools.send('Network.emulateNetworkConditions', { offline: false, latency: 562.5, downloadThroughput: 1.44e6 / 8, uploadThroughput: 675e3 / 8 })
  await page.addInitScript(() => {
    window.tasks = []
    new PerformanceObserver(list => window.tasks.push(...list.getEntries().map(({ startTime, duration }) => ({ startTime, duration })))).observe({ type: 'longtask', buffered: true })
    const watch = new MutationObserver(() => {
      if (!document.querySelector('main')) return
      watch.disconnect()
      requestAnimationFrame(() => setTimeout(() => { window.shownAt = performance.now() }))
    })
    watch.observe(document, { childList: true, subtree: true })
  })
  return { page, context, devtools }
}

async function start(path) {
  const { page, context, devtools } = await phone()
  let bytes = 0
  const wanted = new Set()
  await devtools.send('Network.enable')
  devtools.on('Network.responseReceived', ({ requestId, type }) => { if (type === 'Script' || type === 'Stylesheet') wanted.add(requestId) })
  devtools.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => { if (wanted.has(requestId)) bytes += encodedDataLength })
  await page.goto(url + path)
  await page.waitForFunction(() => window.shownAt)
  const result = { shownAt: await page.evaluate(() => window.shownAt), bytes }
  await page.waitForTimeout(2500)
  result.laterTask = await page.evaluate(() => Math.max(0, ...window.tasks.filter(task => task.startTime > window.shownAt).map(task => task.duration)))
  await context.close()
  return result
}

try {
  const empty = []
  const home = []
  for (let round = 0; round < 5; round++) {
    empty.push(await start('bench/empty.html'))
    home.push(await start(''))
  }
  report('script and style before the home tab shows', median(home.map(({ bytes }) => bytes)) / 1024, 120, 'KB')
  report('time until the home tab shows, against an empty page', median(home.map(({ shownAt }) => shownAt)) / median(empty.map(({ shownAt }) => shownAt)), 1.5, '×')
  report('longest task while the start stores its settings', median(home.map(({ laterTask }) => laterTask)), 50, 'ms')
  await measureScreens()
  await measureLists()
  await measureUpload()
} finally {
  await browser.close()
  await server.close()
  rmSync(outDir, { recursive: true, force: true })
}

console.table(rows)
exit(argv.includes('--strict') && rows.some(({ ok }) => ok !== 'yes') ? 1 : 0)

/** Opens and closes a screen that has been loaded once. */
async function measureScreens() {
  const { page, context, devtools } = await phone({ slowLine: false })
  await page.goto(url)
  await page.waitForFunction(() => window.shownAt)
  await page.waitForTimeout(5000)
  const visit = () => page.evaluate(async () => {
    const link = document.createElement('a')
    link.href = '#/page-person/about-platform/about-platform'
    const began = performance.now()
    link.click()
    while (!document.querySelector('.page.top[data-route$="about-platform"] h1')) await new Promise(requestAnimationFrame)
    await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
    const took = performance.now() - began
    history.back()
    while (document.querySelector('.page[data-route$="about-platform"]')) await new Promise(requestAnimationFrame)
    return took
  })
  const heap = async () => {
    for (let times = 0; times < 3; times++) await devtools.send('HeapProfiler.collectGarbage')
    return (await devtools.send('Runtime.getHeapUsage')).usedSize
  }
  // The engine compiles what runs often: that memory is not the screens'.
  for (let times = 0; times < 120; times++) await visit()
  const before = await heap()
  const times = []
  for (let count = 0; count < 100; count++) times.push(await visit())
  report('from a tap to the first paint of a known screen', median(times), 100, 'ms')
  report('memory after opening and closing 100 screens', (await heap()) / before * 100 - 100, 10, '%')
  await context.close()
}

/** The longest lists: how they scroll, and what one more page costs a short and a long one. */
async function measureLists() {
  for (const name of ['posts', 'goods']) {
    const hundredth = await measureList(name, 1000)
    const first = await measureList(name, 10)
    report(`longest task while 1,000 ${name} scroll`, hundredth.scrolling, 50, 'ms')
    report(`a page of ${name} more at the hundredth, against the first`, hundredth.adding / first.adding, 1.5, '×')
  }
}

/** Ten photos as a phone takes them, from the album to the service. */
async function measureUpload() {
  const { page, context, devtools } = await phone({ slowLine: false })
  await page.goto(`${url}bench/lists.html#/photos`)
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
  const files = Array.from({ length: 10 }, (_, place) => `${outDir}/photo-${place}.jpg`)
  for (const file of files) writeFileSync(file, Buffer.from(photo))
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  await page.waitForTimeout(4000)

  const chooser = page.waitForEvent('filechooser')
  await page.getByRole('button', { name: '添加图片' }).click()
  const began = await page.evaluate(() => performance.now())
  await (await chooser).setFiles(files)
  await page.waitForFunction(() => document.querySelector('main > p'), null, { timeout: 300000, polling: 500 })
  await page.waitForTimeout(500)
  const tasks = await page.evaluate(from => window.tasks.filter(task => task.startTime > from).map(task => task.duration), began)
  report(`longest task from the pick of ten photos of ${Math.round(photo.length / 1e6)} MB to the end of their upload`, Math.max(0, ...tasks), 50, 'ms')
  await context.close()
}

async function measureList(name, count) {
  const { page, context } = await phone({ slowLine: false })
  await page.goto(`${url}bench/lists.html#/${name}?count=${count}`)
  await page.waitForFunction(() => window.shownAt)
  await page.waitForTimeout(4000)
  const result = await page.evaluate(async () => {
    const frame = () => new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)))
    const screen = document.querySelector('.page.top')
    const times = []
    for (let time = 0; time < 9; time++) {
      const began = performance.now()
      document.querySelector('main button').click()
      await frame()
      times.push(performance.now() - began)
    }
    const began = performance.now()
    for (let step = 0; step < 240; step++) {
      screen.scrollBy(0, 120)
      await new Promise(requestAnimationFrame)
    }
    await new Promise(resolve => setTimeout(resolve, 500))
    const tasks = window.tasks.filter(task => task.startTime > began).map(task => task.duration)
    return { adding: times.toSorted((a, b) => a - b)[4], scrolling: Math.max(0, ...tasks) }
  })
  await context.close()
  return result
}
