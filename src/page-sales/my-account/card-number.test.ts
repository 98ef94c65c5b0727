import { expect, test } from 'vitest'
import { validateBankCardNumber } from './card-number'

test.each([
  ['4539 5787 6362 1486', true],
  ['6228480402564890018', true],
  ['4539578763621487', false],
  ['453957876362148', false],
  ['45395787636214860000', false],
  ['4539 5787 6362 148X', false],
  ['', false]
])('validateBankCardNumber: "%s" is %s', (text, isValid) => {
  expect(validateBankCardNumber(text)).toBe(isValid)
})
