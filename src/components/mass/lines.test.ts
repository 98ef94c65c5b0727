import { expect, test } from 'vitest'
import type { BulkCartLine, BulkLeaf } from '../../api/orders/mass'
import { amountOfLines, badgeOf, isBelowMinimum, refusalOf, selectedOf } from './lines'

const leaf = (GoodsCount: number, MassPrice = '10', more: Partial<BulkLeaf> = {}): BulkLeaf => ({
  GoodsDetail: {
    GoodsID: 1,
    GoodsAliasName: '',
    ThumbImagePath: '',
    GoodsAttributeList: [],
    Price: '12.5',
    GoodsStatusID: 1
  },
  MassPrice,
  GoodsCount,
  StockCount: 50,
  IsChecked: 1,
  CanDelivery: 1,
  ...more
})
const line = (own: BulkLeaf, parts?: BulkLeaf[]): BulkCartLine => ({
  ...own,
  GoodsID: 1,
  MassGoodsID: 1,
  MinBuyCount: 10,
  Target: 20,
  Selected: 0,
  IsCombine: parts ? 1 : 0,
  CombineGoodsList: parts
})

test('bulk lines: the count of a combined item is the sum of its parts', () => {
  expect(isBelowMinimum(line(leaf(0), [leaf(4), leaf(5)]))).toBe(true)
  expect(isBelowMinimum(line(leaf(0), [leaf(4), leaf(6)]))).toBe(false)
  expect(selectedOf(line(leaf(3)), 1)).toBe(37.5)
  expect(selectedOf(line(leaf(0), [leaf(4), leaf(5)]), 2)).toBe(9)
})

test('bulk lines: the amount includes only ticked items that can be delivered', () => {
  const beyond = { CanDelivery: 0 }
  expect(
    amountOfLines([
      line(leaf(3, '12.50')),
      line(leaf(2, '7.25')),
      line(leaf(9, '1', beyond)),
      line(leaf(5, '3', { IsChecked: 0 }))
    ])
  ).toBe('52.00')
  expect(amountOfLines([line(leaf(0), [leaf(3, '0.1'), leaf(4, '5', beyond)])])).toBe('0.30')
})

test.each([
  [{ StockCount: 0 }, 0, '商品暂无库存', '暂无库存'],
  [{ StockCount: 3 }, 5, '商品库存不足', '库存不足'],
  [{ CanDelivery: 0 }, 5, undefined, '该区域无库存'],
  [{}, 5, undefined, '']
])('bulk lines: refusal and badge for %o with a count of %i', (more, count, refusal, badge) => {
  expect([refusalOf(leaf(count, '1', more)), badgeOf(leaf(count, '1', more), true)]).toEqual([refusal, badge])
})
