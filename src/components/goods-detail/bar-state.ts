import type { GoodsInfoReply } from '../../api/goods/goods'
import type { DrawLotsOffer } from '../../api/goods/promotion'
import { opensAt } from '../../utils/goods/sale-start'

/** The button for an item that is sold by a draw. Without `act` it is disabled. */
interface DrawLotsButton {
  text: string
  more?: string
  act?: 'book' | 'draw' | 'buy'
}

const notBooked: DrawLotsButton = { text: '未预约，无抽签资格' }

export function drawLotsButton(offer: Partial<DrawLotsOffer>): DrawLotsButton {
  const { FlowNode, BookRecordDetail, RecordDetail } = offer
  const isBooked = Boolean(BookRecordDetail?.DrawLotsBookRecordID)
  const isDrawn = Boolean(RecordDetail?.DrawLotsRecordID)
  if (FlowNode === 'DrawBook')
    return isBooked ? { text: '已预约', more: `${offer.StartTime}可抽签` } : { text: '立即预约', act: 'book' }
  const isSelling = FlowNode === 'DrawSell'
  // The draw takes place before the sale or during it.
  if (FlowNode === 'DrawDoing' || (isSelling && offer.ShowDrawLotsStatus === '抽签中')) {
    if (offer.IsBook === 1 && !isBooked) return notBooked
    if (!isDrawn) return { text: '立即抽签', act: 'draw' }
    if (!isSelling) return { text: '已中签', more: `${offer.SellStartTime}可购买` }
  }
  if (isSelling && !isDrawn) return { text: '未抽签，无购买资格' }
  if (isSelling && RecordDetail?.IsWin === 0) return { text: '未中签，无购买资格' }
  return RecordDetail?.CoreOrderID ? { text: '已购买' } : { text: '立即购买', act: 'buy' }
}

/** Returns the reason why an item is not on sale, apart from its stock, or an empty text. */
export function whyNotSold({ GoodsDetail, Goods_Can_Buy }: GoodsInfoReply, OpenSaleTime?: string): string {
  if (GoodsDetail.GoodsStatusID !== 1) return '已下架'
  if (Number(Goods_Can_Buy) === 0) return '暂不支持单独购买'
  const opening = opensAt(OpenSaleTime)
  return opening && `${opening}开售`
}
