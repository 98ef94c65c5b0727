import { fork, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, rm } from 'node:fs/promises'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build, type InlineConfig } from 'vite'
import type { TestProject } from 'vitest/node'
import { modulesByPath } from './bundle'

/** Where a test finds the app, and the browser to open it in. */
export interface Host {
  url: string
  browser: string
  /** the oldest browsers that the app is built for, such as "chrome88" */
  target: string[]
}

declare module 'vitest' {
  export interface ProvidedContext {
    /** This address answers a request for "/1" with the `Host` of worker 1, and starts it if necessary. */
    hosts: string
  }
}

/**
 * Builds the app and starts servers and browsers when `test/app.ts` asks for them: tests of pure functions need none.
 * All files of a run share one bundle. Each worker has a server and a browser of its own.
 */
export default async function setup(project: TestProject): Promise<() => Promise<void>> {
  const outDir = await mkdtemp(join(tmpdir(), 'app-under-test-'))
  const settings: InlineConfig = {
    mode: 'development',
    logLevel: 'error',
    plugins: [modulesByPath()],
    build: {
      outDir,
      emptyOutDir: true,
      minify: false,
      reportCompressedSize: false,
      rolldownOptions: { output: { minify: { compress: true, mangle: false, codegen: { removeWhitespace: true } } } }
    }
  }
  let bundle: Promise<unknown> | undefined
  project.onTestsRerun(() => {
    bundle = undefined
  })

  const running = new Set<ChildProcess>()
  const startHost = () =>
    new Promise<Host>((resolve, reject) => {
      const host = fork('test/host.mjs', [outDir])
      running.add(host)
      host.once('message', message => resolve(message as Host))
      host.once('exit', () => {
        running.delete(host)
        reject(new Error('the app cannot be served'))
      })
    })
  const hosts: Record<string, Promise<Host>> = {}
  const server = createServer(({ url: worker }, response) => {
    bundle ??= build(settings)
    Promise.all([(hosts[worker!] ??= startHost()), bundle]).then(
      ([host]) => response.end(JSON.stringify(host)),
      error => response.writeHead(500).end(error.message)
    )
  })
  await once(server.listen(0, 'localhost'), 'listening')
  project.provide('hosts', `http://localhost:${(server.address() as AddressInfo).port}`)

  return async () => {
    server.close()
    for (const host of running) host.disconnect()
    await Promise.all([...running].map(host => once(host, 'exit')))
    await rm(outDir, { recursive: true })
  }
}
