import { expect, test } from 'vitest'
import { checkFault, maskIdNumber } from './texts'

test('maskIdNumber shows only the first and last character', () => {
  expect(['', '123', '1234', '37078319720418001X'].map(maskIdNumber)).toEqual([
    '',
    '123',
    '1**4',
    `3${'*'.repeat(16)}X`
  ])
})

test.each([
  ['参数非法(certNo)', '身份证号与姓名不匹配，请检查输入'],
  ['code 401', '认证失败，请检查您的身份信息'],
  ['request:fail timeout', '网络连接失败，请检查网络设置'],
  ['something else', '网络请求失败，请重试']
])('checkFault: %s', (error, text) => expect(checkFault(error)).toBe(text))
