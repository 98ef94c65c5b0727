import { action, repeatable } from '../action'
import type { CartRegion } from '../orders/cart'
import type { GoodsListEntry, SubGoods } from '../goods/goods'
import type { OrderListEntry, OrderTab } from '../orders/order'

/** The points shop and the points account. */

export const getPointsCategories = repeatable<
  object,
  { ShowCategoryList?: { ShowCategoryID: number | string; CategoryName: string }[] }
>('sharemall/v1/score', 'tarvex.score.category.list.get')
/** `MaxScoreAmount`: only items that cost at most this many points. */
export const getPointsGoods = repeatable<
  { PageID: number; PageSize: number; ShowCategoryID: number | string; MaxScoreAmount?: number | string },
  { GoodsList?: GoodsListEntry[]; GoodsCount?: number }
>('sharemall/v1/score', 'tarvex.score.goods.list.get')

export interface PointsSettlement {
  GoodsDetail: {
    GoodsID: number
    GoodsAliasName: string
    ThumbImagePath: string
    /** 0: no longer on sale */
    IsShelves: string
    GoodsAttributeList: { AttributeValue: string }[]
    ScorePrice: number
    GoodsCount: number
    SubGoodsList?: SubGoods[]
  }
  CanDelivery: number
  /** above 0: only customer service can take the order */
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
  /** 1: active */
  AccountStatusID?: number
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

/** An action that earns or costs points or experience. */
export interface RewardRule {
  ActionTitle: string
  RewardCount: number
  RewardUnit?: string
}
// The tab character at the end is part of the action's name.
export const getPointsRules = repeatable<
  object,
  { GetScoreTypeList?: RewardRule[]; ConsumeScoreTypeList?: RewardRule[] }
>('share/v1/account', 'tarvex.account.score.rule.get\t')
