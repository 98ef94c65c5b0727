import { expect, test } from 'vitest'
import { openApp } from '../../../test/app'
import { mobileDigits } from './mobile-number'

test.each([
  ['13800000001', '13800000001'],
  ['138 0000 0001', '13800000001'],
  ['138-0000-0001 ', '13800000001'],
  ['+86 138 0000 0001', '13800000001'],
  ['008613800000001', '13800000001'],
  ['138000000012', '138000000012'],
  ['0912345678', '0912345678'],
  ['+8', '8'],
  ['王大山', '']
])('mobile number: "%s" becomes "%s"', (typed, number) => expect(mobileDigits(typed)).toBe(number))

test.each([
  ['/page-mall/address-detail/address-detail?type=add', '请输入手机号码'],
  ['/page-person/my-service/my-service', '请输入产品顾问手机号'],
  ['/page-invoice/invoice-create/invoice-create?CoreOrderStr=26110900&totalCost=374.10', '请输入手机号码']
])('%s: a mobile number with country code and spaces becomes 11 digits', async (path, placeholder) => {
  const app = await openApp(path, { as: 'farmer' })
  const field = app.screen.getByPlaceholder(placeholder)
  await field.fill('+86 138-0000 0001')
  expect(await field.inputValue()).toBe('13800000001')
})
