import { open } from '../../platform/pages'

/** Opens the screen of an item. */
export function publicToGoodsDetailPage(GoodsID: number | string): void {
  open('/page-module/product-detail/product-detail', { GoodsID, InnerBuyID: 0 })
}
