import { action } from './action'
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

export const getCommentCount = action<{ GoodsID: number | string }, { AllCount: number }>('sharemall/v1/goodscomment', 'tarvex.goods.commentcount.get')
export const getCommentList = action<{ GoodsID: number | string }, { GoodsCommentList: GoodsComment[] }>('sharemall/v1/goodscomment', 'tarvex.goods.commentlist.get')

export interface GoodsCommentDetail extends GoodsComment {
  GoodsImagePath?: string
  GoodsAliasName: string
  /** JSON text of the attributes of the goods */
  GoodsAttribute?: string
  SubGoodsList?: SubGoods[]
}
export const getCommentDetail = action<{ GoodsCommentID: number | string }, { GoodsCommentDetail: GoodsCommentDetail }>(
  'sharemall/v1/goodscomment', 'tarvex.comment.detail.get')
