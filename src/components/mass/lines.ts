import type { BulkCartLine, BulkChange, BulkLeaf } from '../../api/orders/mass'
import { cents, yuan } from '../../utils/money'

/** Returns the parts of a combined item, or a single item itself as the only entry. */
export const leavesOf = (line: BulkCartLine): BulkLeaf[] => (line.IsCombine ? (line.CombineGoodsList ?? []) : [line])
export const countOf = (line: BulkCartLine) =>
  leavesOf(line).reduce((sum, { GoodsCount }) => sum + (GoodsCount || 0), 0)
export const isBelowMinimum = (line: BulkCartLine) => countOf(line) < line.MinBuyCount

/** Returns why the item cannot be bought in this count, or `undefined`. */
export function refusalOf({ GoodsDetail, StockCount, GoodsCount }: BulkLeaf): string | undefined {
  if (GoodsDetail.GoodsStatusID !== 1) return '商品已下架'
  if (!StockCount) return '商品暂无库存'
  return StockCount < GoodsCount ? '商品库存不足' : undefined
}

/** Returns the text on the item's picture. */
export function badgeOf({ GoodsDetail, StockCount, GoodsCount, CanDelivery }: BulkLeaf, hasRegion = false): string {
  if (GoodsDetail.GoodsStatusID !== 1) return '已下架'
  if (hasRegion && CanDelivery !== 1) return '该区域无库存'
  return StockCount < GoodsCount ? '库存不足' : StockCount ? '' : '暂无库存'
}

export const changesOf = (line: BulkCartLine): BulkChange[] =>
  leavesOf(line).map(({ GoodsDetail, GoodsCount, IsChecked }) => ({
    GoodsID: GoodsDetail.GoodsID,
    GoodsCount: GoodsCount || 0,
    IsChecked
  }))

/** Returns counts and ticks as text. Compare it before and after a request to see whether the user has changed them. */
export const choiceOf = (lines: BulkCartLine[]) => JSON.stringify(lines.flatMap(changesOf))

/** Returns the line's progress towards its target: pieces, or money at the usual price if `CalculateTypeID` is 1. */
export const selectedOf = (line: BulkCartLine, CalculateTypeID: number) =>
  CalculateTypeID === 1
    ? leavesOf(line).reduce((sum, { GoodsDetail, GoodsCount }) => sum + cents(GoodsDetail.Price) * GoodsCount, 0) / 100
    : countOf(line)

/** Returns the price of the ticked lines, without items that cannot be delivered. */
export const amountOfLines = (lines: BulkCartLine[]) =>
  yuan(
    lines
      .filter(({ IsChecked }) => IsChecked === 1)
      .flatMap(leavesOf)
      .reduce(
        (sum, { MassPrice, GoodsCount, CanDelivery }) => sum + (CanDelivery === 1 ? cents(MassPrice) * GoodsCount : 0),
        0
      )
  )

/** Sets all counts of a line to 0; sending them removes the line. */
export function emptyLine(line: BulkCartLine): void {
  for (const leaf of [line, ...leavesOf(line)]) leaf.GoodsCount = 0
}

/** Returns `lines` without the emptied ones of `changed`. A reload may have replaced the records, so ids are compared. */
export function withoutEmptied(lines: BulkCartLine[], changed: BulkCartLine[]): BulkCartLine[] {
  const emptied = changed.filter(({ GoodsCount }) => !GoodsCount).map(({ MassGoodsID }) => MassGoodsID)
  return lines.filter(({ MassGoodsID }) => !emptied.includes(MassGoodsID))
}
