import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    // The time zone of the service and its members.
    env: { TZ: 'Asia/Shanghai' },
    globalSetup: 'test/global.ts',
    include: ['{src,service,test}/**/*.test.ts'],
    // Long, because tests are slow on a busy machine. The waits within a test find what hangs.
    testTimeout: 120000,
    hookTimeout: 60000,
    // For timeouts on a busy machine. The report names the repeated tests.
    retry: 1,
    // the same as the timeout of Playwright in test/app.ts
    expect: { poll: { timeout: 15000 } },
    // Each worker also keeps a server and a browser busy: more workers use more processor time and are not faster.
    maxWorkers: '50%'
  }
})
