import { expect, test } from 'vitest'
import { withoutBlanks } from './blanks'

test.each([
  [
    'records without a field, or with none filled in',
    [{ GoodsID: 1 }, {}, null, { GoodsID: null, Attributes: [null] }],
    [{ GoodsID: 1 }]
  ],
  [
    'in every list',
    { List: [{ Head: { GoodsList: [{}, { GoodsID: 2 }] } }] },
    { List: [{ Head: { GoodsList: [{ GoodsID: 2 }] } }] }
  ],
  ['a value is a value', [{ Count: 0 }, { Name: '' }, { IsNew: false }], undefined],
  ['outside lists an empty record stands', { TeacherInfo: {}, Detail: { Count: null } }, undefined],
  [
    'null is an empty list, a figure, or nothing',
    { GoodsList: null, PackingList: null, Count: null, FeeAmount: null, LastMessage: null, Body: { Text: null } },
    { GoodsList: [], Count: null, FeeAmount: null, Body: {} }
  ],
  [
    'what goes back to the service keeps its gaps',
    { MemberPropertyList: [{ PropertyValue: null, Unit: null }], FilterList: { GoodsAttribute: [{ Brief: null }] } },
    undefined
  ],
  ['also there, null is an empty list', { MemberPropertyList: null }, { MemberPropertyList: [] }],
  [
    'lists that run side by side keep their places',
    { Days: ['1', '2', '3'], Amounts: [5, null, 7], Weeks: [[], [1]] },
    undefined
  ]
])('%s', (_case, sent, left: unknown = sent) => {
  expect(withoutBlanks<unknown>(structuredClone(sent))).toStrictEqual(left)
})
