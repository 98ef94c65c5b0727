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
