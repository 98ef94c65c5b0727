import type { GoodsInfoReply } from '../../api/goods/goods'
import type { DrawLotsOffer } from '../../api/goods/promotion'
import { $formatDateTimeS, parseDateTime } from '../../utils/dates'

/** The one button of goods that are drawn by lot. Without `act` it is grey. */
interface DrawButton {
  text: string
  more?: string
  act?: 'book' | 'draw' | 'buy'
}

const notBooked: DrawButton = { text: '未预约，无抽签资格' }

export function drawButton(offer: Partial<DrawLotsOffer>, now = Date.now()): DrawButton {
  const { FlowNode, BookRecordDetail, RecordDetail } = offer
  const isBooked = Boolean(BookRecordDetail?.DrawLotsBookRecordID)
  const isDrawn = Boolean(RecordDetail?.DrawLotsRecordID)
  if (FlowNode === 'DrawBook') {
    if (isBooked) return { text: '已预约', more: `${offer.StartTime}可抽签` }
    return parseDateTime(offer.BookStartTime ?? '').getTime() >= now ? { text: '立即预约', act: 'book' } : notBooked
  }
  const isSelling = FlowNode === 'DrawSell'
  // Lots are drawn before the sale, or all through it.
  if (FlowNode === 'DrawDoing' || (isSelling && offer.ShowDrawLotsStatus === '抽签中')) {
    if (Number(offer.IsBook) === 1 && !isBooked) return notBooked
    if (!isDrawn) return { text: '立即抽签', act: 'draw' }
    if (!isSelling) return { text: '已中签', more: `${offer.SellStartTime}可购买` }
  }
  if (isSelling && !isDrawn) return { text: '未抽签，无购买资格' }
  if (isSelling && Number(RecordDetail?.IsWin) === 0) return { text: '未中签，无购买资格' }
  return Number(RecordDetail?.CoreOrderID) > 0 ? { text: '已购买' } : { text: '立即购买', act: 'buy' }
}

/** "2027-03-01 09:00:00开售" while the sale has not begun. */
function opensAt(OpenSaleTime = '', now = Date.now()): string {
  const time = parseDateTime(OpenSaleTime).getTime()
  return time > now ? `${$formatDateTimeS(time)}开售` : ''
}

/** Why goods cannot be bought, whatever their stock; empty when they can. */
export function whyNotSold(
  { GoodsDetail, Goods_Can_Buy }: GoodsInfoReply,
  OpenSaleTime?: string,
  now?: number
): string {
  if (Number(GoodsDetail.GoodsStatusID) !== 1) return '已下架'
  if (Number(Goods_Can_Buy) === 0) return '暂不支持单独购买'
  return opensAt(OpenSaleTime, now)
}
