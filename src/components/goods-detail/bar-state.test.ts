import { expect, test } from 'vitest'
import type { GoodsInfoReply } from '../../api/goods/goods'
import type { DrawLotsOffer } from '../../api/goods/promotion'
import { drawLotsButton, whyNotSold } from './bar-state'

const [before, after] = ['2020-05-01 08:00:00', '2099-05-01 08:00:00']
const booked = { BookRecordDetail: { DrawLotsBookRecordID: 1 } }
const drawn = (IsWin: number, CoreOrderID = 0) => ({ RecordDetail: { DrawLotsRecordID: 1, IsWin, CoreOrderID } })
const selling = { FlowNode: 'DrawSell' as const }
const drawing = { ...selling, ShowDrawLotsStatus: '抽签中' }

test.each<[Partial<DrawLotsOffer>, string, string?]>([
  [{ FlowNode: 'DrawBook', BookStartTime: before }, '立即预约', 'book'],
  [{ FlowNode: 'DrawBook', BookStartTime: before, ...booked }, '已预约'],
  [{ ...drawing, IsBook: 1 }, '未预约，无抽签资格'],
  [{ ...drawing, IsBook: 1, ...booked }, '立即抽签', 'draw'],
  [{ ...drawing, IsBook: 0 }, '立即抽签', 'draw'],
  [{ ...drawing, ...drawn(0) }, '未中签，无购买资格'],
  [{ ...drawing, ...drawn(1, 9) }, '已购买'],
  [{ ...drawing, ...drawn(1) }, '立即购买', 'buy'],
  [{ FlowNode: 'DrawDoing', IsBook: 1 }, '未预约，无抽签资格'],
  [{ FlowNode: 'DrawDoing' }, '立即抽签', 'draw'],
  [{ FlowNode: 'DrawDoing', ...drawn(0) }, '已中签'],
  [selling, '未抽签，无购买资格'],
  [{ ...selling, ...drawn(0) }, '未中签，无购买资格'],
  [{ ...selling, ...drawn(1, 9) }, '已购买'],
  [{ ...selling, ...drawn(1) }, '立即购买', 'buy']
])('drawLotsButton: %j', (offer, text, act) => {
  expect(drawLotsButton(offer)).toMatchObject({ text, ...(act && { act }) })
  if (!act) expect(drawLotsButton(offer).act).toBeUndefined()
})

test.each([
  [2, 1, '', '已下架'],
  [1, 0, after, '暂不支持单独购买'],
  [1, 1, after, `${after}开售`],
  [1, 1, before, ''],
  [1, 1, undefined, '']
])('whyNotSold: GoodsStatusID %i, Goods_Can_Buy %i, on sale from %s', (GoodsStatusID, Goods_Can_Buy, opens, text) => {
  expect(whyNotSold({ GoodsDetail: { GoodsStatusID }, Goods_Can_Buy } as unknown as GoodsInfoReply, opens)).toBe(text)
})
