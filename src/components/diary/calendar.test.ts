import { expect, test } from 'vitest'
import { addMonths, dayCell, monthDays, weekDays } from './calendar'

test.each([
  ['2026-01-01', '元旦'],
  ['2026-02-16', '除夕'],
  ['2026-02-17', '春节'],
  ['2026-03-20', '龙抬头'],
  ['2026-04-05', '清明节'],
  ['2026-05-05', '立夏'],
  ['2026-10-01', '国庆节'],
  ['2025-07-25', '闰六月'],
  ['2026-03-19', '二月'],
  ['2026-03-21', '初三'],
  ['2024-12-21', '冬至节'],
  ['2026-01-26', '腊八节']
])('calendar: %s is labelled %s', (date, name) => {
  expect(dayCell(date).dayLunar).toBe(name)
})

test.each([
  ['2026-03-31', -1, '2026-02-28'],
  ['2024-01-31', 1, '2024-02-29'],
  ['2026-12-15', 1, '2027-01-15'],
  ['2026-01-31', -1, '2025-12-31']
])('addMonths: %s and %i months', (date, months, result) => {
  expect(addMonths(date, months)).toBe(result)
})

test('monthDays and weekDays: weeks begin on Sunday or Monday', () => {
  // March 2026 begins on a Sunday.
  expect(monthDays('2026-03-10', false).indexOf('2026-03-01')).toBe(0)
  expect(monthDays('2026-03-10', true).indexOf('2026-03-01')).toBe(6)
  expect(monthDays('2024-02-29', true).filter(date => date.startsWith('2024-02'))).toHaveLength(29)
  expect(weekDays('2026-03-01', true)).toContain('2026-02-23')
})
