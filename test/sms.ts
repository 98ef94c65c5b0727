import { expect } from 'vitest'
import type { App } from './app'

/** Requests an SMS code on the current screen and types the code that was sent to `number`. */
export async function typeSmsCode(app: App, number: string): Promise<void> {
  await app.tap('获取验证码')
  let code: unknown
  await expect
    .poll(async () => {
      code = await app.control({ sentCode: number })
      return code
    })
    .toBeTruthy()
  await app.screen.getByPlaceholder('请输入短信验证码').fill(String(code))
}

/** Signs in on the screen for SMS codes. */
export async function signIn(app: App, number: string): Promise<void> {
  await app.screen.getByPlaceholder('请输入手机号').fill(number)
  await typeSmsCode(app, number)
  await app.screen.getByLabel('我已阅读并同意').check()
  await app.screen.getByPlaceholder('请输入短信验证码').press('Enter')
}

/** Signs out and signs in as another member. */
export async function handOver(app: App, number: string): Promise<void> {
  await app.open('/page-person/setting/setting')
  await app.tap('退出登录')
  await app.page.getByRole('button', { name: '确定' }).click()
  await app.at('page-person/login/login-code/login-code')
  await signIn(app, number)
  await app.at('pages/index/index')
}
