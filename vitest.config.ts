import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    globalSetup: 'test/global.ts',
    include: ['{src,service,test}/**/*.test.ts'],
    testTimeout: 30000,
    hookTimeout: 20000,
    // as long as the browser waits for an element
    expect: { poll: { timeout: 8000 } },
    maxWorkers: 6
  }
})
