import type { BulkCartLine, BulkChange, BulkLeaf } from '../../api/orders/mass'
import { cents, yuan } from '../../utils/money'

/** What holds for lines of a bulk cart. A combined line counts what its parts count. */
export const leavesOf = (line: BulkCartLine): BulkLeaf[] => (line.IsCombine ? (line.CombineGoodsList ?? []) : [line])
export const countOf = (line: BulkCartLine) =>
  leavesOf(line).reduce((sum, { GoodsCount }) => sum + (GoodsCount || 0), 0)
export const isBelowMinimum = (line: BulkCartLine) => countOf(line) < line.MinBuyCount

/** Why a goods cannot be bought in this count. */
export function refusalOf({ GoodsDetail, StockCount, GoodsCount }: BulkLeaf): string | undefined {
  if (GoodsDetail.GoodsStatusID !== 1) return '商品已下架'
  if (!StockCount) return '商品暂无库存'
  return StockCount < GoodsCount ? '商品库存不足' : undefined
}

/** What its picture says. */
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

/** What the person has chosen of these lines. It tells whether he has changed something while they were being read. */
export const choiceOf = (lines: BulkCartLine[]) => JSON.stringify(lines.flatMap(changesOf))

/** What the line has reached: money at the usual price, or pieces. */
export const selectedOf = (line: BulkCartLine, CalculateTypeID: number) =>
  CalculateTypeID === 1
    ? leavesOf(line).reduce((sum, { GoodsDetail, GoodsCount }) => sum + cents(GoodsDetail.Price) * GoodsCount, 0) / 100
    : countOf(line)

/** What the ticked lines cost, as far as they can be delivered. */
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

/** Takes everything out of a line. */
export function emptyLine(line: BulkCartLine): void {
  for (const leaf of [line, ...leavesOf(line)]) leaf.GoodsCount = 0
}

/** These lines without those of `changed` that he has emptied. While he was asked, a reading may have renewed them. */
export function withoutEmptied(lines: BulkCartLine[], changed: BulkCartLine[]): BulkCartLine[] {
  const emptied = changed.filter(({ GoodsCount }) => !GoodsCount).map(({ MassGoodsID }) => MassGoodsID)
  return lines.filter(({ MassGoodsID }) => !emptied.includes(MassGoodsID))
}
