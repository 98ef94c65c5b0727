import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

test('versions are compared part by part, as numbers', async () => {
  const app = await openApp()
  for (const [older, newer] of [
    ['1.9.9', '1.10.0'],
    ['1.9.9', '2.0.0'],
    ['1.0', '1.0.1']
  ]) {
    expect(await app.call('/src/utils/member/version.ts', 'isNewerVersion', newer, older)).toBe(true)
    expect(await app.call('/src/utils/member/version.ts', 'isNewerVersion', older, newer)).toBe(false)
  }
  expect(await app.call('/src/utils/member/version.ts', 'isNewerVersion', '1.2', '1.2.0')).toBe(false)
})

test('a forced update hands the package to the browser', async () => {
  const app = await openApp('/pages/index/index', {
    phone: 'web',
    answers: {
      'tarvex.application.version.get': {
        reply: {
          Data: {
            AppVersion: { Version: '1.10.0', IsForceUpdate: 1, DownloadUrl: 'https://download.example.com/new.apk' }
          }
        }
      }
    }
  })
  await app.page.context().route('https://download.example.com/**', route => route.fulfill({ body: 'package' }))
  await app.see('检测到有新版本，请立即更新')
  await app.gone('稍后进行')
  const opened = app.page.waitForEvent('popup')
  await app.tap('立即更新')
  await (await opened).waitForURL('https://download.example.com/new.apk')
})
