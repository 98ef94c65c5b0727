import { chromium } from 'playwright-core'
import { createServer } from 'vite'
import type { TestProject } from 'vitest/node'
import { findChromium } from '../scripts/chromium.mjs'

declare module 'vitest' {
  export interface ProvidedContext { appUrl: string; browser: string }
}

/** One app server and one browser for the whole run; each test opens a context and a world of its own. */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const server = await createServer({
    // Under the runner the packages are prepared otherwise: in the common place that would pull them from under a running `npm start`.
    cacheDir: 'node_modules/.vite/tests',
    mode: 'development', logLevel: 'error', server: { port: 0, watch: { ignored: '**' }, hmr: false, ws: false }
  })
  await server.listen()
  const browser = await chromium.launchServer({ executablePath: findChromium(), args: ['--use-fake-device-for-media-stream'] })
  const appUrl = server.resolvedUrls!.local[0]!
  // The first visit has all sources translated, which takes its time and is no test's concern.
  const visitor = await chromium.connect(browser.wsEndpoint())
  await (await visitor.newPage()).goto(appUrl, { timeout: 0 })
  await visitor.close()
  project.provide('appUrl', appUrl)
  project.provide('browser', browser.wsEndpoint())
  return async () => {
    await browser.close()
    await server.close()
  }
}
