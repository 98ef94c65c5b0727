import { fork, type ChildProcess } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build, resolveConfig, type InlineConfig } from 'vite'
import type { TestProject } from 'vitest/node'
import { modulesByPath } from './bundle'
import { newerFunctions } from './newer-functions'

/** Where a test finds the app, and the browser to open it in. */
interface Host {
  url: string
  browser: string
}

declare module 'vitest' {
  export interface ProvidedContext {
    /** one for each file that runs at the same time */
    hosts: Host[]
    /** what the oldest browsers that the app is built for do not have */
    newerFunctions: string[]
  }
}

const whenStarted = (host: ChildProcess) =>
  new Promise<Host>((resolve, reject) => {
    host.once('message', message => resolve(message as Host))
    host.once('exit', () => reject(new Error('the app cannot be served')))
  })

/**
 * One bundle of the app for the whole run, which a phone fetches several times as fast as single sources. Files that run
 * side by side have a server and a browser each, and each test opens a context and a world of its own.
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
  const hosts = Array.from({ length: project.globalConfig.maxWorkers }, () => fork('test/host.mjs', [outDir]))
  const stop = () => hosts.forEach(host => host.disconnect())
  const [started] = await Promise.all([Promise.all(hosts.map(whenStarted)), build(settings)]).catch(error => {
    stop()
    throw error
  })
  project.onTestsRerun(async () => {
    await build(settings)
  })
  project.provide('hosts', started)
  const { build: built } = await resolveConfig(settings, 'build')
  project.provide('newerFunctions', newerFunctions(built.target as string[]))
  return async () => {
    stop()
    await Promise.all(hosts.map(host => once(host, 'exit')))
    await rm(outDir, { recursive: true })
  }
}
