import { expect, test } from 'vitest'
import { actions } from '../src/api/action'
import { answerKey, answers } from './host/answer'

test('the service answers every action that the app declares, and each is declared once', async () => {
  await Promise.all(Object.values(import.meta.glob(['../src/api/*.ts', './*.ts', '!../**/*.test.ts'])).map(load => load()))
  const declared = actions.map(({ endpoint, action }) => answerKey(endpoint, action))
  expect(declared.filter(key => !answers.has(key))).toEqual([])
  expect(declared.filter((key, index) => declared.indexOf(key) !== index)).toEqual([])
})
