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
    // A wait that ran out on a busy machine gets two more tries; the report names it.
    retry: 2,
    // as long as the browser waits for an element
    expect: { poll: { timeout: 15000 } },
    // Each worker also keeps a server and a browser busy: more workers use more processor time and are not faster.
    maxWorkers: '50%'
  }
})
