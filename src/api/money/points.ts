import { action, repeatable } from '../action'
import type { CartRegion } from '../orders/cart'
import type { GoodsListEntry, SubGoods } from '../goods/goods'
import type { OrderListEntry, OrderTab } from '../orders/order'

/** Points: what they buy, and how they came and went. */

export const getPointsCategories = repeatable<
  object,
  { ShowCategoryList?: { ShowCategoryID: number | string; CategoryName: string }[] }
>('sharemall/v1/score', 'tarvex.score.category.list.get')
/** With `MaxScoreAmount` only what so many points pay. */
export const getPointsGoods = repeatable<
  { PageID: number; PageSize: number; ShowCategoryID: number | string; MaxScoreAmount?: number | string },
  { GoodsList?: GoodsListEntry[]; GoodsCount?: number }
>('sharemall/v1/score', 'tarvex.score.goods.list.get')

export interface PointsSettlement {
  GoodsDetail: {
    GoodsID: number
    GoodsAliasName: string
    ThumbImagePath: string
    /** "0": off the shelves */ IsShelves: string
    GoodsAttributeList: { AttributeValue: string }[]
    ScorePrice: number
    GoodsCount: number
    SubGoodsList?: SubGoods[]
  }
  CanDelivery: number
  /** above 0 the customer service has to help */
  DeliveryAmount: string
  ScorePaymentAmount: number | string
  ScoreUsableAmount: number | string
}
interface PointsChoice extends CartRegion {
  GoodsID: number | string
  GoodsCount: number | string
}
export const getPointsSettlement = repeatable<PointsChoice, PointsSettlement>(
  'sharemall/v1/score',
  'tarvex.score.settlement.get'
)
export const addPointsOrder = action<
  PointsChoice & { AddressID?: number; AuthCode: string },
  { CoreOrderID: number; ScoreUseAmount: number }
>('sharemall/v1/score', 'tarvex.score.order.add')

export const getPointsOrderList = repeatable<
  { PageID: number; Keywords: string; Search: OrderTab },
  { List?: OrderListEntry[] }
>('sharemall/v1/score', 'tarvex.score.order.list.get')

export interface PointsAccount {
  BalanceAmount?: number
  LeftAmount?: number
  FreezeAmount?: number
  /** 1: in use */ AccountStatusID?: number
}
export interface PointsMovement {
  Memo: string
  Amount: number | string
  AddTime: string
  BalanceAmount: number
}
export const getPointsAccount = repeatable<
  object,
  { AccountDetail?: PointsAccount; TransactionList?: PointsMovement[] }
>('share/v1/account', 'tarvex.account.detail.get')
export const getPointsMovements = repeatable<
  { PageID: number; PageSize: number; Select: 'all' | 'income' | 'expense' },
  { TransactionList?: PointsMovement[] }
>('share/v1/account', 'tarvex.transaction.list.get')

/** A way to earn or spend something, and how much of it. */
export interface RewardRule {
  ActionTitle: string
  RewardCount: number
  RewardUnit?: string
}
// The service knows these names with the tab at their end.
export const getPointsRules = repeatable<
  object,
  { GetScoreTypeList?: RewardRule[]; ConsumeScoreTypeList?: RewardRule[] }
>('share/v1/account', 'tarvex.account.score.rule.get\t')
