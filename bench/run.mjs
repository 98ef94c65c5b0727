// Measures the speed of the production build on a simulated cheap phone: a slow processor and slow 4G.
//   npm run bench          runs all measurements
//   npm run bench lists    runs the files with "lists" in their path
//
// To add a measurement, write a `*.bench.mjs` here or beside the code. It exports a function with these parameters:
//   phone({ slowLine })               opens a page on the simulated phone: { page, context, devtools, rate }
//   url                               address of the production build; pages of this folder are at `${url}bench/…`
//   report(what, value, limit, unit)  adds a row to the table
// "Longest task" is 0 ms if all tasks took less than 50 ms, because browsers do not report those.
// Components in this folder can be opened as screens: `${url}bench/app.html#/LongPosts?count=1000`.
import { readdirSync, rmSync } from 'node:fs'
import { argv, exit } from 'node:process'
import { pathToFileURL } from 'node:url'
import { gzipSync } from 'node:zlib'
import { chromium } from 'playwright-core'
import { build, preview } from 'vite'
import { findChromium } from '../scripts/chromium.mjs'

const wanted = argv.slice(2).filter(word => !word.startsWith('--'))
const files = ['bench', 'src']
  .flatMap(folder => readdirSync(folder, { recursive: true }).map(file => `${folder}/${file}`))
  .filter(file => file.endsWith('.bench.mjs') && (!wanted.length || wanted.some(part => file.includes(part))))
const outDir = 'dist/bench'
const rows = []
const isOver = ({ value, limit }) => !(value <= limit)

/** Returns the rows of a file. Values over their limit are measured again, because the machine may have been busy. */
async function rowsOf(measure) {
  const run = async () => {
    const found = []
    await measure({ phone, url, report: (what, value, limit, unit) => found.push({ what, value, limit, unit }) })
    return found
  }
  const first = await run()
  if (!first.some(isOver)) return first
  const second = await run()
  return first.map((row, place) => (isOver(row) ? second[place] : row))
}

const compressed = {
  name: 'compressed',
  configurePreviewServer({ middlewares }) {
    middlewares.use(compress)
  }
}

/** Compresses replies as a real web server does. */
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
for (const input of ['bench/empty.html', 'bench/app.html']) {
  await build({ logLevel: 'warn', build: { outDir, emptyOutDir: false, rolldownOptions: { input } } })
}
const server = await preview({ logLevel: 'error', build: { outDir }, preview: { port: 0 }, plugins: [compressed] })
const url = server.resolvedUrls.local[0]
const browser = await chromium.launch({
  executablePath: findChromium(),
  args: ['--enable-precise-memory-info', '--js-flags=--expose-gc']
})

// The simulated phone is equally fast on every machine: it needs 8 ms for this work, a current server about 2.
const stopwatch = await browser.newPage()
const fastest = await stopwatch.evaluate(() => {
  const times = Array.from({ length: 300 }, () => {
    const began = performance.now()
    Array.from({ length: 1e4 }, (_, place) => `${(place * 7919) % 1e4}`).sort()
    return performance.now() - began
  })
  return Math.min(...times)
})
await stopwatch.close()
const rate = 8 / fastest
console.log(`This machine's processor is slowed down ${rate.toFixed(1)} times.`)

/** Opens a page on a slow phone. With `slowLine` false the network is not slowed down. */
async function phone({ slowLine = true } = {}) {
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, hasTouch: true })
  const page = await context.newPage()
  const devtools = await context.newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate })
  // The values of the developer tools' "Slow 4G".
  if (slowLine)
    await devtools.send('Network.emulateNetworkConditions', {
      offline: false,
      latency: 562.5,
      downloadThroughput: 1.44e6 / 8,
      uploadThroughput: 675e3 / 8
    })
  await page.addInitScript(() => {
    window.tasks = []
    new PerformanceObserver(list =>
      window.tasks.push(...list.getEntries().map(({ startTime, duration }) => ({ startTime, duration })))
    ).observe({ type: 'longtask', buffered: true })
    window.longestTask = since =>
      Math.max(0, ...window.tasks.filter(({ startTime }) => startTime >= since).map(({ duration }) => duration))
    const watch = new MutationObserver(() => {
      if (!document.querySelector('main')) return
      watch.disconnect()
      // Use the time that the browser has recorded: reading the clock here would be too late.
      new PerformanceObserver(list => {
        window.shownAt = list.getEntriesByName('first-contentful-paint')[0]?.startTime
      }).observe({ type: 'paint', buffered: true })
    })
    watch.observe(document, { childList: true, subtree: true })
  })
  return { page, context, devtools, rate }
}

try {
  for (const file of files) {
    const { default: measure } = await import(pathToFileURL(file))
    for (const row of await rowsOf(measure))
      rows.push({
        what: row.what,
        measured: `${row.value.toFixed(row.unit === '×' ? 2 : 0)} ${row.unit}`,
        limit: `${row.limit} ${row.unit}`,
        ok: isOver(row) ? 'NO' : 'yes'
      })
  }
} finally {
  await browser.close()
  await server.close()
  rmSync(outDir, { recursive: true, force: true })
}

console.table(rows)
exit(argv.includes('--strict') && rows.some(({ ok }) => ok !== 'yes') ? 1 : 0)
