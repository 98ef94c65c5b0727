import { repeatable } from '../action'
import type { SubGoods } from './goods'

/** A goods that the member follows or has looked at. */
export interface SavedGoodsEntry {
  GoodsID: number
  InnerBuyID?: number
  /** 2: off the shelf; 3: no longer valid */
  StatusID: number
  ThumbImagePath: string
  GoodsAliasName: string
  GoodsAttributeList?: { AttributeValue: string }[]
  Price?: string
  ScorePrice?: string
  SubGoodsList?: SubGoods[]
}
/** `TradeTypeID` "1" or empty: goods for money; "2": for points. `PageType` names a screen that lists them for itself. */
interface SavedGoodsQuery {
  PageID: number
  PageSize?: number
  TradeTypeID?: string
  PageType?: 'CustomerService'
}
export const getBrowseHistory = repeatable<
  SavedGoodsQuery & { InnerBuyID?: 0 },
  { HistoryList: SavedGoodsEntry[]; HistoryCount: number }
>('sharemall/v1/history', 'tarvex.history.list.get')
export const getFavourites = repeatable<
  SavedGoodsQuery & { Select?: '' },
  { FavoriteList: SavedGoodsEntry[]; FavoriteCount: number }
>('sharemall/v1/favorite', 'tarvex.favorite.list.get')
