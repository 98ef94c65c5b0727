import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    // Tests reckon days as the service and its members do.
    env: { TZ: 'Asia/Shanghai' },
    globalSetup: 'test/global.ts',
    include: ['{src,service,test}/**/*.test.ts'],
    // A busy machine is no fault of the app: what hangs is found by the waits within a test.
    testTimeout: 120000,
    hookTimeout: 60000,
    // A wait that ran out on a busy machine gets one more try; the report names it.
    retry: 1,
    // as long as the browser waits for an element
    expect: { poll: { timeout: 15000 } },
    maxWorkers: 6
  }
})
