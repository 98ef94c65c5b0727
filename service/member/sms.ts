import { randomInt } from 'node:crypto'
import { isMobileNumber } from '../../src/utils/member/mobile-number'
import { refuse } from '../host/answer'
import { perWorld, type World } from '../host/world'

/** Codes for tests to read: the newest SMS code by phone number, and the text of the newest captcha as "captcha". */
export const sentCodes = perWorld(() => new Map<string, string>())

const codes = perWorld(() => new Map<string, { code: string; end: number; tries: number }>())

/** Sends an SMS code that is valid for one purpose. The terminal shows it, as there is no phone to receive it. */
export function sendCode(world: World, purpose: string, MobileNumber: string): void {
  if (!isMobileNumber(MobileNumber)) throw refuse('请输入正确手机号')
  const code = String(randomInt(1e6)).padStart(6, '0')
  codes(world).set(`${purpose} ${MobileNumber}`, { code, end: Date.now() + 5 * 60000, tries: 5 })
  sentCodes(world).set(MobileNumber, code)
  if (world.name === 'main') console.info(`短信 ${MobileNumber}：验证码 ${code}，5 分钟内有效`)
}

/** Checks an SMS code, which can be used once. Refuses it if it is wrong, expired, or was entered wrongly too often. */
export function takeCode(world: World, purpose: string, MobileNumber: string, code: string): void {
  const key = `${purpose} ${MobileNumber}`
  const sent = codes(world).get(key)
  if (!sent || sent.end < Date.now() || sent.tries-- <= 0) throw refuse('验证码已失效，请重新获取')
  if (sent.code !== String(code)) throw refuse('验证码错误')
  codes(world).delete(key)
}
