import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { chromium } from 'playwright-core'
import { build, preview, type InlineConfig } from 'vite'
import type { TestProject } from 'vitest/node'
import { findChromium } from '../scripts/chromium.mjs'
import { modulesByPath } from './bundle'
import { newerFunctions } from './newer-functions'

declare module 'vitest' {
  export interface ProvidedContext {
    appUrl: string
    browser: string
    /** what the oldest browsers that the app is built for do not have */
    newerFunctions: string[]
  }
}

/**
 * One bundle of the app, one server and one browser for the whole run; each test opens a context and a world of its
 * own. A phone fetches a bundle several times as fast as single sources.
 */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const outDir = await mkdtemp(join(tmpdir(), 'app-under-test-'))
  const settings: InlineConfig = {
    mode: 'development',
    logLevel: 'error',
    plugins: [modulesByPath()],
    preview: { port: 0, open: false },
    build: { outDir, emptyOutDir: true, minify: false, reportCompressedSize: false }
  }
  const [browser] = await Promise.all([
    chromium.launchServer({
      executablePath: findChromium(),
      args: ['--disable-gpu', '--use-fake-device-for-media-stream', '--use-fake-ui-for-media-stream']
    }),
    build(settings)
  ])
  const server = await preview(settings)
  project.onTestsRerun(async () => {
    await build(settings)
  })
  project.provide('appUrl', server.resolvedUrls!.local[0]!)
  project.provide('newerFunctions', newerFunctions(server.config.build.target as string[]))
  project.provide('browser', browser.wsEndpoint())
  return async () => {
    await browser.close()
    await server.close()
    await rm(outDir, { recursive: true })
  }
}
