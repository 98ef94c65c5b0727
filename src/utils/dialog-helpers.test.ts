import { expect, test, vi } from 'vitest'
import { dialogs } from '../platform/dialogs'
import { formRules, Toast, type FormRule } from './dialog-helpers'

const rule = (type: FormRule['type']): FormRule => ({ type })

test.each<[FormRule, string, string | undefined]>([
  [{ required: true, message: '请填写' }, '', '请填写'],
  [{ pattern: /^\d{6}$/, message: '六位数字' }, '12345', '六位数字'],
  [rule('mobile'), '', undefined],
  [rule('mobile'), '13800000001', undefined],
  [rule('mobile'), '12800000001', '手机号格式错误'],
  [rule('mobile'), '14200000001', '手机号格式错误'],
  [rule('email'), 'wang.da-shan@nong.com.cn', undefined],
  [rule('email'), 'wang@nong', '邮箱格式错误'],
  [rule('Idcard'), '37078319800101001x', undefined],
  [rule('Idcard'), '3707838001010012', undefined],
  [rule('Idcard'), '370783198013010012', '身份证号格式错误']
])('form rule %j with "%s": %s', (fieldRule, value, toast) => {
  Object.assign(dialogs, { toast: null })
  expect(
    formRules({ field: [fieldRule], next: [{ required: true, message: '后面的' }] }, { field: value, next: 'x' })
  ).toBe(!toast)
  expect(dialogs.toast?.text).toBe(toast)
})

test('toast: an empty toast neither replaces nor extends the current one', () => {
  vi.useFakeTimers()
  Toast('已保存')
  Toast('')
  expect(dialogs.toast?.text).toBe('已保存')
  vi.advanceTimersByTime(2000)
  expect(dialogs.toast).toBeNull()
  vi.useRealTimers()
})
