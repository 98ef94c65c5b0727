import { afterEach, expect, test, vi } from 'vitest'
import { openApp } from '../../test/app'
import { typeSmsCode } from '../../test/sms'

afterEach(() => void vi.unstubAllGlobals())

test('storage: a value that does not fit stays readable until another tab writes the entry', async () => {
  const entries: Record<string, string> = { member: '1' }
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => entries[key] ?? null,
    setItem() {
      throw new Error('full')
    }
  })
  const { getStorage, setStorage } = await import('./storage')
  setStorage('member', 2)
  expect(getStorage('member')).toBe(2)
  entries.member = '3'
  expect(getStorage('member')).toBe(3)
})

test.each([
  ['full', "Storage.prototype.setItem = () => { throw new Error('full') }"],
  ['refused', "Object.defineProperty(window, 'localStorage', { get() { throw new Error('refused') } })"]
])('storage: sign-in works if the storage is %s', async (_how, script) => {
  const codeScreen = '/page-person/login/login-code/login-code'
  // The name of another world would have to be stored.
  const app = await openApp(codeScreen, { phone: 'web', world: 'main' })
  await app.page.evaluate(() => localStorage.removeItem('ClientID'))
  await app.page.addInitScript(script)
  await app.page.reload()
  await app.screen.getByPlaceholder('请输入手机号').fill('13800000001')
  await typeSmsCode(app, '13800000001')
  await app.screen.getByLabel('我已阅读并同意').check()
  await app.screen.getByPlaceholder('请输入短信验证码').press('Enter')
  await app.at('pages/index/index')
})
