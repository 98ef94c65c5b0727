import { expect, test } from 'vitest'
import { $getFormateTime } from './duration'

test.each([
  [undefined, '00:00'],
  [0, '00:00'],
  [65.9, '01:05'],
  [3725, '01:02:05']
])('duration: %s seconds are shown as %s', (seconds, text) => {
  expect($getFormateTime(seconds)).toBe(text)
})
