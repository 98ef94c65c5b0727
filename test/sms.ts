import { expect } from 'vitest'
import type { App } from './app'

/** Asks for an SMS code on the screen on top and types what this number is sent. */
export async function typeSmsCode(app: App, number: string): Promise<void> {
  await app.tap('获取验证码')
  let code: unknown
  await expect
    .poll(async () => {
      code = await app.control({ told: number })
      return code
    })
    .toBeTruthy()
  await app.screen.getByPlaceholder('请输入短信验证码').fill(String(code))
}
