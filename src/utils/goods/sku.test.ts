import { expect, test } from 'vitest'
import { chosenQuery, findChosen, fitsChoice, initattrKeyFun, markClickable, slotQuery, withThumbs } from './sku'

const attribute = (Title: string, clickable: Record<string, 0 | 1>) => ({
  Title,
  Value: Object.fromEntries(Object.keys(clickable).map(value => [value, value])),
  IsClick: clickable
})
const attributes = [
  attribute('规格', { '1.5.2': 1, '0.5L': 1 }),
  attribute('剂型', { 水剂: 1, 乳油: 0 }),
  attribute('产地', { 山东: 1 })
]

test('item choice: values with dots are found under keys with "_"', () => {
  expect(initattrKeyFun(attributes, ['1.5.2', '', '河北'])).toMatchObject([
    { Value: { '1_5_2': '1.5.2', '0_5L': '0.5L' }, IsClick: { '1_5_2': 1 }, SelectAttr: '1.5.2' },
    { SelectAttr: '' },
    { SelectAttr: '' }
  ])
  expect(markClickable(attributes, ['0.5L', '乳油', '山东']).map(({ SelectAttr }) => SelectAttr)).toEqual([
    '0.5L',
    '',
    '山东'
  ])
  expect(initattrKeyFun(null, ['0.5L'])).toEqual([])
})

test.each([
  ['the second of three attributes', attributes, ['', '水剂', ''], ['', 1, ''], ['', '水剂', '']],
  ['the only attribute', attributes.slice(0, 1), ['0.5L'], [0], ['0.5L']],
  ['no attribute', attributes.slice(0, 1), [''], [], []]
])('item choice: request after a tap with %s chosen', (_name, given, choice, ModelAttributeID, ModelAttributeValue) => {
  const rows = initattrKeyFun(given, choice)
  expect(slotQuery(rows)).toEqual({ ModelAttributeID, ModelAttributeValue })
  expect(slotQuery(rows, false).ModelAttributeID).toEqual(given.length === 1 ? [] : ModelAttributeID)
})

test('item choice: `chosenQuery` contains only the chosen values', () => {
  expect(chosenQuery(['', '水剂', '山东'])).toEqual({
    CurrentModelAttributeID: 1,
    CurrentModelAttributeValue: '水剂',
    ModelAttributeID: [1, 2],
    ModelAttributeValue: ['水剂', '山东']
  })
  expect(JSON.stringify(chosenQuery(['', '']))).toBe('{"ModelAttributeID":[],"ModelAttributeValue":[]}')
})

test('item choice: an item is found only if all attributes are chosen', () => {
  const goods = ['水剂', '乳油'].map((Value, GoodsID) => ({
    GoodsID,
    GoodsAttrList: [
      { Title: '剂型', Value },
      { Title: '规格', Value: '0.5L' }
    ]
  }))
  goods.unshift({ GoodsID: 9, GoodsAttrList: null as never })
  const rows = (...choice: string[]) => initattrKeyFun(attributes.slice(0, 2), choice)
  expect(findChosen(rows('0.5L', '乳油'), goods)?.GoodsID).toBe(1)
  expect(findChosen(rows('1.5.2', '乳油'), goods)).toBeUndefined()
  expect(findChosen(rows('0.5L', ''), goods)).toBeUndefined()
  expect(
    [
      ['0.5L', '乳油'],
      ['0.5L', '水剂'],
      ['0.5L', '']
    ].map(choice => fitsChoice(rows(...choice), ['0.5L', '乳油']))
  ).toEqual([true, false, false])
})

test("item choice: pictures are added in the order of the attribute's values", () => {
  const thumb = (SkcValue: string, GoodsID: number) => ({ SkcValue, GoodsID, ThumbImagePath: `${GoodsID}.jpg` })
  const [first, second] = withThumbs(initattrKeyFun(attributes, []), {
    SkcAttr: { Title: '规格', Brief: '' },
    SkcGoodsList: [thumb('0.5L', 1), thumb('1.5.2', 2), thumb('9L', 3)]
  })
  expect(first?.thumbList).toMatchObject([
    { GoodsID: 2, SkcValue: '1_5_2' },
    { GoodsID: 1, SkcValue: '0_5L' }
  ])
  expect(second?.thumbList).toBeUndefined()

  // The service may leave out the pictures.
  const rows = initattrKeyFun(attributes, [])
  expect(withThumbs(rows, undefined)).toEqual(rows)
  expect(withThumbs(rows, { SkcAttr: { Title: '规格', Brief: '' } })[0]?.thumbList).toEqual([])
})
