import type { GoodsPromotion } from '../../api/promotion'
import { open } from '../../platform/pages'
import { Toast } from '../../utils/dialog-helpers'
import type { GoodsView } from './use-goods-view'

const secondPage = 'page-module/promotion-second-page/promotion-second-page'

/** Leads from a promotion of a goods to the screen where it is used. */
export function usePromotionRoutes(view: GoodsView) {
  return function selectPromotion({ promotionTypeID, promotionID, groupID }: GoodsPromotion): void {
    const type = Number(promotionTypeID)
    if (type === 1) return
    view.popup = ''
    const { GoodsID, offers: { packageDetail, drawLotsDetail } } = view
    if (type === 2) {
      if (packageDetail.length && !drawLotsDetail) open(secondPage, { fromType: 'suit', promotionID, suitData: packageDetail, GoodsIDStr: GoodsID, groupID })
      else Toast('当前抽签活动正在进行')
    } else if ([3, 4, 8].includes(type) || (type === 13 && !view.isPlaced)) open(secondPage, { promotionID, GoodsID, groupID })
    else open('page-module/product-promotion-type/product-promotion-type', { promotionID, GoodsIDStr: GoodsID, groupID })
  }
}
