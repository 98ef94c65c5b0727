import { expect, test } from 'vitest'
import { withoutBlanks } from './blanks'

test.each([
  [
    'lists lose records without any value',
    [{ GoodsID: 1 }, {}, null, { GoodsID: null, Attributes: [null] }],
    [{ GoodsID: 1 }]
  ],
  [
    'nested lists lose records without any value',
    { List: [{ Head: { GoodsList: [{}, { GoodsID: 2 }] } }] },
    { List: [{ Head: { GoodsList: [{ GoodsID: 2 }] } }] }
  ],
  ['0, an empty text and false count as values', [{ Count: 0 }, { Name: '' }, { IsNew: false }], undefined],
  ['records outside lists are kept even without a value', { TeacherInfo: {}, Detail: { Count: null } }, undefined],
  [
    'null becomes an empty list, stays for a number, and is removed otherwise',
    { GoodsList: null, PackingList: null, Count: null, FeeAmount: null, LastMessage: null, Body: { Text: null } },
    { GoodsList: [], Count: null, FeeAmount: null, Body: {} }
  ],
  [
    'fields that are sent back to the service keep null',
    { MemberPropertyList: [{ PropertyValue: null, Unit: null }], FilterList: { GoodsAttribute: [{ Brief: null }] } },
    undefined
  ],
  [
    'a list that is sent back to the service becomes empty for null',
    { MemberPropertyList: null },
    { MemberPropertyList: [] }
  ],
  [
    'lists of plain values keep null, so that positions stay the same',
    { Days: ['1', '2', '3'], Amounts: [5, null, 7], Weeks: [[], [1]] },
    undefined
  ]
])('blank values in replies: %s', (_case, sent, left: unknown = sent) => {
  expect(withoutBlanks<unknown>(structuredClone(sent))).toStrictEqual(left)
})
