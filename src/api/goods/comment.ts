import { action, repeatable } from '../action'
import type { SubGoods } from './goods'

/** A member's review of an item. */
export interface GoodsComment {
  GoodsCommentID: number
  ImagePath: string
  Nickname: string
  IsAnonymous: 0 | 1
  CommentDate: string
  /** 1 to 5 stars */
  GoodsScore: number
  CommentContent: string
  /** 1: it has pictures or videos */
  IsImage: 0 | 1
  /** `ImageTypeID` 1 picture, 2 video */
  CommentImage?: { ImageTypeID: number | string; ImagePath: string }[]
  /** the shop's answer */
  ReplyContent: string
}

const endpoint = 'sharemall/v1/goodscomment'

/** "SKU": reviews of this item only; "SPU": of all items of its product. */
export type CommentScope = 'SPU' | 'SKU'
export interface CommentCounts {
  AllCount: number
  IsImageCount?: number
  HighStarCount?: number
  MiddleStarCount?: number
  LowStarCount?: number
}
export const getCommentCount = repeatable<{ GoodsID: number | string; SetDimensions?: CommentScope }, CommentCounts>(
  endpoint,
  'tarvex.goods.commentcount.get'
)
export type CommentFilter = '' | 'newest' | 'isimage' | 'highstar' | 'middlestar' | 'lowstar'
/** Only the first page has `GoodsCommentCount`. */
export const getCommentList = repeatable<
  { GoodsID: number | string; FilterMark?: CommentFilter; PageID?: number; SetDimensions?: CommentScope },
  { GoodsCommentList: GoodsComment[]; GoodsCommentCount?: number }
>(endpoint, 'tarvex.goods.commentlist.get')

export interface GoodsCommentDetail extends GoodsComment {
  GoodsImagePath?: string
  GoodsAliasName: string
  /** the item's attributes as JSON text */
  GoodsAttribute?: string
  SubGoodsList?: SubGoods[]
}
export interface OrderScores {
  PackageScore: number
  SpeedScore: number
  CourierScore: number
}
export const getCommentDetail = repeatable<
  { GoodsCommentID: number | string },
  { GoodsCommentDetail: GoodsCommentDetail; OrderCommentDetail?: OrderScores }
>(endpoint, 'tarvex.comment.detail.get')

interface OrderedGoods {
  GoodsImagePath: string
  GoodsAliasName: string
  GoodsAttribute?: { AttributeValue: string }[]
  SubGoodsList?: SubGoods[]
}
/** An order line that the member can review. */
export interface WaitCommentEntry extends OrderedGoods {
  CoreOrderID: number
  OrderGoodsID: number
}
export interface FinishedCommentEntry
  extends OrderedGoods, Pick<GoodsComment, 'GoodsCommentID' | 'GoodsScore' | 'IsAnonymous' | 'CommentContent'> {
  GoodsID: number
}
export const getWaitCommentList = repeatable<
  { PageID: number; CoreOrderID: number | '' },
  { List?: WaitCommentEntry[] }
>(endpoint, 'tarvex.waitcomment.list.get')
export const getFinishedCommentList = repeatable<
  { PageID: number; CoreOrderID: number | '' },
  { List?: FinishedCommentEntry[] }
>(endpoint, 'tarvex.finishedcomment.list.get')
interface NewComment extends OrderScores {
  OrderGoodsID: number
  CoreOrderID: number
  CommentContent: string
  CommentImage: string[]
  IsAnonymous: 0 | 1
  GoodsScore: number
  VedioList: string[]
}
export const submitComment = action<NewComment>(endpoint, 'tarvex.goodscomment.submit')
