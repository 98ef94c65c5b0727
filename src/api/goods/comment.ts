import { action, repeatable } from '../action'
import type { SubGoods } from './goods'

/** A member's review of a goods. */
export interface GoodsComment {
  GoodsCommentID: number
  ImagePath: string
  Nickname: string
  IsAnonymous: 0 | 1
  CommentDate: string
  /** up to 5 stars */
  GoodsScore: number
  CommentContent: string
  /** 1: it has pictures or videos */
  IsImage: 0 | 1
  /** `ImageTypeID` 1 picture, 2 video */
  CommentImage?: { ImageTypeID: number | string; ImagePath: string }[]
  /** the platform's answer */
  ReplyContent: string
}

const endpoint = 'sharemall/v1/goodscomment'

/** "SKU": of this goods alone; otherwise of all of its product. */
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
/** `GoodsCommentCount` comes with the first page. */
export const getCommentList = repeatable<
  { GoodsID: number | string; FilterMark?: CommentFilter; PageID?: number; SetDimensions?: CommentScope },
  { GoodsCommentList: GoodsComment[]; GoodsCommentCount?: number }
>(endpoint, 'tarvex.goods.commentlist.get')

export interface GoodsCommentDetail extends GoodsComment {
  GoodsImagePath?: string
  GoodsAliasName: string
  /** JSON text of the attributes of the goods */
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
/** A line of an order that its buyer may review. */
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
