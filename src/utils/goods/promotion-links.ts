import type { CartGroup } from '../../api/orders/cart'
import type { Path } from '../../routes'
import { Toast } from '../dialog-helpers'

/** The screen that a promotion group of a cart or an order opens. */
type Way = [path: Path, query: Record<string, string | number>]
type Linked = Partial<CartGroup> & { GoodsList?: { GoodsID: number }[] }

function idsOf(group: Linked) {
  const groupID =
    { 4: group.FullGiftGroupID, 8: group.ExtraBuyRuleID, 13: group.ExtraGiftGroupID }[group.PromotionTypeID ?? 0] ?? ''
  const ids = group.PromotionTypeID === 13 ? group.GoodsIDList : group.GoodsList?.map(({ GoodsID }) => GoodsID)
  return { promotionID: group.PromotionID ?? '', groupID, ids: (ids ?? []).join() }
}

/** Returns the screen with the items that are missing for the promotion, or the one with its gifts. */
export function promotionPage(group: Linked, needsGift = false): Way {
  const { promotionID, groupID, ids } = idsOf(group)
  return ['stroll', 'buyFull', 'buyExtra'].includes(group.Objective ?? '') && !needsGift
    ? ['/page-module/product-promotion-type/product-promotion-type', { promotionID, GoodsIDStr: ids, groupID }]
    : ['/page-module/promotion-second-page/promotion-second-page', { promotionID, GoodsID: ids, groupID }]
}

/** Returns the screen on which gifts are chosen. Returns nothing if there is no choice, or if the condition is not met yet. */
export function toChoice(group: CartGroup, more: Record<string, string> = {}): Way | undefined {
  if (group.IsShowSlaveText === 0) return undefined
  if (group.PromotionTypeID === 13 && !group.SlaveGoodsList?.some(({ IsChecked }) => IsChecked === 1)) {
    Toast('未满足条件')
    return undefined
  }
  const { promotionID, groupID, ids } = idsOf(group)
  return ['/page-module/promotion-second-page/promotion-second-page', { promotionID, GoodsID: ids, groupID, ...more }]
}
