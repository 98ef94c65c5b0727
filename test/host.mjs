import { existsSync, readFileSync } from 'node:fs'
import { extname, join } from 'node:path'
import { argv } from 'node:process'
import { chromium } from 'playwright-core'
import { preview } from 'vite'
import { findChromium } from '../scripts/chromium.mjs'

/**
 * Serves the app under test with a stand-in service, and starts a browser to open it in. `test/global.ts` runs this once
 * for each worker, because a single process would be too slow for all of them.
 */
const outDir = argv[2]
/** `test/bundle.ts` adds modules under the paths of their sources, so ".ts" and ".vue" files contain JavaScript. */
const types = {
  html: 'text/html',
  js: 'text/javascript',
  ts: 'text/javascript',
  vue: 'text/javascript',
  css: 'text/css'
}

const plainFiles = {
  name: 'plain-files',
  configurePreviewServer({ middlewares }) {
    middlewares.use((request, response, next) => {
      const path = new URL(request.url, 'http://localhost').pathname
      const file = join(outDir, path === '/' ? 'index.html' : path)
      const type = types[extname(file).slice(1)]
      if (!type || path.startsWith('/service/') || !existsSync(file)) return next()
      // Not compressed, because that would take more time than it saves on the same machine.
      response.setHeader('content-type', `${type}; charset=utf-8`)
      response.end(readFileSync(file))
    })
  }
}
const [server, browser] = await Promise.all([
  preview({
    mode: 'development',
    logLevel: 'error',
    plugins: [plainFiles],
    preview: { port: 0, open: false },
    build: { outDir }
  }),
  chromium.launchServer({
    executablePath: findChromium(),
    args: ['--disable-gpu', '--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream']
  })
])
process.on('disconnect', async () => {
  await browser.close()
  process.exit()
})
process.send({
  url: server.resolvedUrls.local[0],
  browser: browser.wsEndpoint(),
  target: server.config.build.target
})
