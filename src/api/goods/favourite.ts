import { repeatable } from '../action'
import type { SubGoods } from './goods'

/** An item among the member's favourites or recently viewed items. */
export interface SavedGoodsEntry {
  GoodsID: number
  InnerBuyID?: number
  /** 2: no longer on sale; 3: no longer valid */
  StatusID: number
  ThumbImagePath: string
  GoodsAliasName: string
  GoodsAttributeList?: { AttributeValue: string }[]
  Price?: string
  ScorePrice?: string
  SubGoodsList?: SubGoods[]
}
/** `TradeTypeID` "1" or empty: items sold for money; "2": for points. */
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
