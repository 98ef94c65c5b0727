import { expect, test } from 'vitest'
import { mobileDigits } from './mobile-number'

test.each([
  ['13800000001', '13800000001'],
  ['138 0000 0001', '13800000001'],
  ['138-0000-0001 ', '13800000001'],
  ['+86 138 0000 0001', '13800000001'],
  ['008613800000001', '13800000001'],
  ['138000000012', '13800000001'],
  ['0912345678', '0912345678'],
  ['+8', '8'],
  ['王大山', '']
])('%s is typed as %s', (typed, number) => expect(mobileDigits(typed)).toBe(number))
