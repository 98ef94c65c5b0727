import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { typeSmsCode } from '../../../test/sms'

test('change number: each step needs a new captcha before its SMS code', async () => {
  const app = await openApp('/page-person/change-phone/change-phone', {
    as: 'farmer',
    answers: { 'tarvex.mobilelogin.authcode.config.get': { reply: { Data: { IsEnable: 1 } } } }
  })
  await app.see('图形验证码')
  // Records the text that is drawn on the canvas.
  await app.page.evaluate(`{
    const write = CanvasRenderingContext2D.prototype.fillText
    window.written = ''
    CanvasRenderingContext2D.prototype.fillText = function (text, ...place) { written = (written + text).slice(-4); write.call(this, text, ...place) }
  }`)
  const type = (placeholder: string, text: string) => app.screen.getByPlaceholder(placeholder).fill(text)
  const typeDrawn = async () => type('请输入图形验证码', (await app.page.evaluate<string>('written')).toLowerCase())

  await app.tap('换一张')
  for (const [typed, button, fault] of [
    ['', '获取验证码', '请输入图形验证码'],
    [' ', '获取验证码', '图形验证码错误'],
    [' ', '下一步', '请输入图形验证码'],
    ['0000', '下一步', '图形验证码错误']
  ] as const) {
    await type('请输入图形验证码', typed)
    await app.tap(button)
    await app.see(fault)
  }
  expect(await app.received('tarvex.oldmobile.authcode.send')).toEqual([])

  await typeDrawn()
  await typeSmsCode(app, '13800000001')
  await app.see(/5\d秒后重新获取/)
  await app.tap('下一步')
  await app.see('设置新手机号')
  // The second step starts without a countdown and with a new captcha.
  await app.see('获取验证码')
  expect(await app.screen.getByPlaceholder('请输入图形验证码').inputValue()).toBe('')
  await type('请输入新手机号', '15012345678')
  await typeDrawn()
  await app.tap('获取验证码')
  await app.sent('tarvex.newmobile.authcode.send')
})

test('change number: after a lost reply, another number is not sent; a dialog says that the first one was saved', async () => {
  const change = 'tarvex.mobilenumber.change'
  const app = await openApp('/page-person/setting/setting', {
    as: 'farmer',
    answers: { [change]: { fault: 'lost', times: 1 } }
  })
  const number = app.screen.getByPlaceholder('请输入新手机号')
  await app.tap('138****0001')
  await typeSmsCode(app, '13800000001')
  await app.tap('下一步')
  await number.fill('15012345678')
  await typeSmsCode(app, '15012345678')
  await app.answer('tarvex.profile.basicinfo.get', { fault: 'broken', times: 6 })
  await app.tap('提交')
  await app.see('网络中断，请再试一次')
  await number.fill('15112345678')
  await app.tap('提交')
  await app.see(/之前的内容已经提交成功，可能与现在填写的不同/)
  expect(await app.received(change)).toHaveLength(1)
})
