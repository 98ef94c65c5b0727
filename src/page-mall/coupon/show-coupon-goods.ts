import { getCouponGoods, type CouponKind } from '../../api/goods/coupon'
import type { Page } from '../../platform/pages'
import { setStorage } from '../../platform/storage'
import { Loading } from '../../utils/dialog-helpers'

/** Opens the list of items that a coupon applies to. */
export async function showCouponGoods(page: Page, { CouponID, CouponScopeID }: CouponKind): Promise<void> {
  if (CouponScopeID !== 1) {
    const { Data } = await Loading(getCouponGoods({ CouponID }))
    if (!page.isOnTop) return
    setStorage('searchGoodsID', Data.GoodsID ?? [])
  }
  page.open('/page-mall/product-list/product-list')
}
