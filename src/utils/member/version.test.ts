import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'

const published = (Version: string, IsForceUpdate = 0) => ({
  'tarvex.application.version.get': {
    reply: { Data: { AppVersion: { Version, IsForceUpdate, DownloadUrl: 'https://download.example.com/new.apk' } } }
  }
})

test('version: the parts are compared as numbers', async () => {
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

test('version: a forced update of an installed app opens the market', async () => {
  const app = await openApp('/pages/index/index', { answers: published('1.10.0', 1) })
  await app.page.context().route('https://gallery.example.com/**', route => route.fulfill({ body: 'market' }))
  await app.see('检测到有新版本，请立即更新')
  await app.gone('稍后进行')
  const opened = app.page.waitForEvent('popup')
  await app.tap('立即更新')
  await (await opened).waitForURL('https://gallery.example.com/**')
})

test('version: the web build offers an update only when the server has a newer page', async () => {
  const about = '/page-person/about-platform/about-platform'
  const app = await openApp(about, { phone: 'web', answers: published('1.10.0', 1) })
  await app.see('版本更新')
  await expect.poll(() => app.storage('AppVersionInfo')).toMatchObject({ Version: '1.10.0' })
  await app.page.waitForLoadState('networkidle')
  expect(await app.page.getByText(/新版本/).count()).toBe(0)

  await app.page.route(/\/$/, route =>
    route.request().isNavigationRequest()
      ? route.continue()
      : route.fulfill({ body: '<script type="module" src="/assets/newer.js"></script>' })
  )
  await app.open(about)
  await app.tap('新版本')
  const started = app.page.waitForEvent('load')
  await app.tap('确定')
  await started
})
