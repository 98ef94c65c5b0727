import { action, repeatable } from '../action'
import type { CropCategory } from '../farm/category'
import type { GoodsListEntry } from '../goods/goods'
import type { TeacherInfo } from '../member/member'

/** One part of a post, such as a paragraph or a picture. All paths are relative. */
export interface PostContentItem {
  PostContentID: number
  PostID: number
  /** 1 text (`MediaPath`: the text read aloud), 2 picture, 3 recording, 4 video, 5 HTML, 6 picture with text */
  ContentTypeID: number
  PostContent: string
  MediaPath: string
  ThumbImagePath: string
  /** seconds */
  MediaDuration: number
  MediaWidth: number
  MediaHeight: number
  /** where the member stopped, in seconds */
  MediaPlayPosition: number
}

/** An item that the author recommends. Show it only if `GoodsStatusID` is 1. */
export type PostGoodsEntry = Pick<
  GoodsListEntry,
  'GoodsID' | 'GoodsAliasName' | 'ThumbImagePath' | 'GoodsAttributeList' | 'Price'
> & { GoodsStatusID: number }

/** A comment on a post, or a reply to a comment. */
export interface PostComment {
  PostCommentID: number
  PostID: number
  MemberID: number
  Nickname: string
  ImagePath: string
  /** empty for a farmer */
  TeacherInfo: Partial<TeacherInfo>
  ShowTime: string
  ProvinceName: string
  CommentContent: string
  /** 2: the reply answers another reply, by `ReplyNickname` */
  ReplyLevelID: number
  ReplyNickname: string
  ReplyCount: number
  /** of a reply: the comment that it belongs to */
  RootID: number
  ParentPostCommentID: number
  IsLike: 0 | 1
  LikeCount: number
}

export interface PostDetail {
  PostID: number
  /** the author */
  MemberID: number
  PublishNickname: string
  PublishImagePath: string
  RankIconPath: string
  /** empty for a farmer */
  TeacherInfo: Partial<TeacherInfo>
  IsFollowed: 0 | 1
  PostTitle: string
  /** 1 article; 2 pictures, videos and text; 3 recording with pictures */
  PostFormatID: number
  /** 3: an audio lesson, whose videos are at `OssDomainName` */
  PostTypeID: number
  PostContentList: PostContentItem[]
  /** the cover */
  ThumbImagePath: string
  IsVideoPost: 0 | 1
  /** 11 featured, 21 to 23 pinned */
  RecommendRankID: number
  CategoryID: number
  CategoryName: string
  IconPath: string
  ParentCategoryName: string
  ShowTime: string
  /** `ShowTime` in lists */
  PublishShowTime: string
  ProvinceName: string
  Location: string
  ProvinceID: number
  CityID: number
  CountyID: number
  /** of the member's own posts: 1 under review, 2 approved, 3 rejected */
  PostStatusID: number
  PostStatus: string
  RejectReason: string
  PostGoodsList: PostGoodsEntry[]
  GoodsCount: number
  CommentCount: number
  LikeCount: number
  FavoriteCount: number
  IsLike: 0 | 1
  IsFavorite: 0 | 1
  /** only the first comments */
  PostCommentList: PostComment[]
  MediaPlayPosition: number
}

/** Selects a list of posts. Screens opened from the list use the same filter. */
export interface FeedFilter {
  /** the `Menu` of a feed, or another list: "personal", "favorite", "playback" */
  ShareType: string
  /** "all", "top" or "essence" */
  RecommendType: string
  Keywords?: string
}

/** The query parameter `param` of the post player. */
export interface PostPreviewParam {
  PostID: number
  /** index of the picture or video to start with */
  slide?: number
  /** index of the post in the list that opened the player */
  shareLen?: number | ''
  type?: number | string
  PublishMemberID?: number | string
  CategoryID?: number | string
}

export interface PostMenu {
  Menu: string
  MenuName: string
  IsShow: 0 | 1
  IsNotice: 0 | 1
}
export const getPostMenus = repeatable<Partial<FeedFilter>, { MenuList?: PostMenu[] }>(
  'share/v5/share',
  'tarvex.post.menulist.get'
)

export type PostQuery = FeedFilter & { PageID: number; PageSize: number; CategoryID?: number | '' }
export interface PostPage {
  List?: PostDetail[]
  Count: number
  /** only in the knowledge feed: the crop families to filter by */
  KnowledgeCategoryList?: CropCategory[]
}
export const getPosts = repeatable<PostQuery, PostPage>('share/v5/share', 'tarvex.post.list.get')

type OnePost = { Detail?: PostDetail }
export const getPostDetail = repeatable<{ PostID: number }, OnePost>('share/v5/share', 'tarvex.post.detail.get')
/** Returns one post again for a list or a player. Unlike the entries of lists, it may lack `PublishShowTime`. */
export const getListedPost = repeatable<{ PostID: number }, OnePost>('share/v2/share', 'tarvex.post.detail.get')
/** Returns one of the member's own posts, also if it has not been approved. */
export const getMyPost = repeatable<{ PostID: number }, OnePost>('share/v1/my', 'tarvex.mypost.detail.get')

// These toggle the state. The reply does not contain the new one.
export const likePost = action<{ PostID: number }>('share/v1/share', 'tarvex.post.like.query')
export const favoritePost = action<{ PostID: number }>('share/v1/share', 'tarvex.post.favorite.query')
export const likeComment = action<{ PostCommentID: number }>('share/v1/share', 'tarvex.postcomment.like.query')

interface CommentPage {
  PostID: number
  PageID: number
  PageSize: number
  NotPostCommentIDList?: number[]
}
export const getComments = repeatable<CommentPage, { List?: PostComment[]; Count: number }>(
  'share/v1/share',
  'tarvex.postcomment.list.get'
)
export const getReplies = repeatable<
  CommentPage & { PostCommentID: number },
  { CommentDetail: PostComment; ReplyList?: PostComment[]; ReplyCount: number }
>('share/v1/share', 'tarvex.postcomment.detail.get')

export interface CommentPlace {
  ProvinceID: number | ''
  CityID: number | ''
  CountyID: number | ''
  Location: string
}
/** The review of a new comment. `result` 1 published, 2 rejected, 3 under review. */
export interface CommentVerdict {
  MessageBody: { result: 1 | 2 | 3; reason: string }
  CommentDetail?: PostComment
}
export const addComment = action<CommentPlace & { PostID: number; CommentContent: string }, CommentVerdict>(
  'share/v1/share',
  'tarvex.post.comment.query'
)
export const addReply = action<CommentPlace & { PostCommentID: number; CommentContent: string }, CommentVerdict>(
  'share/v1/share',
  'tarvex.post.replycomment.query'
)
// The post player uses its own endpoint for comments.
export const addPlayerComment = action<CommentPlace & { PostID: number; CommentContent: string }, CommentVerdict>(
  'share/v5/share',
  'tarvex.post.comment.query'
)
export const addPlayerReply = action<CommentPlace & { PostCommentID: number; CommentContent: string }, CommentVerdict>(
  'share/v5/share',
  'tarvex.post.replycomment.query'
)

/** Hides posts from the member. */
export interface Block {
  /** 1 one post, 2 all posts of a member */
  BlockTypeID: 1 | 2
  SourceID: number
}
export const blockPosts = repeatable<Block>('share/v3/share', 'tarvex.post.block.query')
export const unblockPosts = repeatable<Block>('share/v3/share', 'tarvex.post.unblock.query')

/** Returns the member's own posts. `PostStatusID` 0: all. */
export const getMyPosts = repeatable<{ PostStatusID: number; PageID: number; PageSize: number }, PostPage>(
  'share/v1/my',
  'tarvex.mypost.list.get'
)
export const getFavoritePosts = repeatable<{ RecommendType: string; PageID: number; PageSize: number }, PostPage>(
  'share/v5/share',
  'tarvex.my.favorite.get'
)
export const deleteMyPost = repeatable<{ PostID: number }>('share/v1/my', 'tarvex.my.post.delete')

/** A member's data on the personal home page. */
export interface PublisherDetail {
  MemberID: number
  PublishNickname: string
  PublishImagePath: string
  RankIconPath: string
  ProvinceName: string
  PersonalIntroduction: string
  DouyinNumber: string
  KuaishouNumber: string
  IsFollowed: 0 | 1
  IsBlocked: 0 | 1
  FollowCount: number
  FansCount: number
  BeLikeCount: number
  BeFavoriteCount: number
  /** empty for a farmer */
  TeacherInfo: Partial<TeacherInfo>
}
export const getMemberPosts = repeatable<
  { PublishMemberID: number | string; RecommendType: string; PageID: number; PageSize: number },
  PostPage & { PublisherDetail?: PublisherDetail }
>('share/v1/share', 'tarvex.ownerpost.list.get')

/** The home page of a crop, with its chat group, the user's membership in it, and the user's open consultation. */
export interface CropHome {
  CategoryInfo?: {
    CategoryID: number
    ParentID: number
    CategoryName: string
    IconPath: string
    CategoryIsFollowed: 0 | 1
    hasPlan: 0 | 1
  }
  ChatGroupDetail?: { ChatGroupID?: number | ''; IsNeedVerify?: 0 | 1 }
  /** `ChatGroupMemberStatusID` 1 applied, 2 member, 3 rejected, 5 removed, 6 blocked */
  ChatGroupMemberDetail?: { ChatGroupMemberID?: number | ''; ChatGroupMemberStatusID?: number }
  ConsultDetail?: { ConsultID?: number | '' }
}
export const getCropHome = repeatable<{ SharePostCategoryID: number | string }, CropHome>(
  'sharemall/v1/goods',
  'tarvex.categorypost.menu.get'
)
export const getCropPosts = repeatable<
  FeedFilter & { CategoryID: number | string; PageID: number; PageSize: number },
  PostPage
>('share/v2/share', 'tarvex.categorypost.list.get')

export interface PostRecord extends CommentPlace {
  CategoryID: number
  PostTitle: string
  PostContentList: Partial<PostContentItem>[]
  GoodsIDList?: number[]
}
/** Submits a post. It is published after the review. */
export const addPost = action<PostRecord>('share/v5/share', 'tarvex.member.share.query')
export const modifyPost = repeatable<PostRecord & { PostID: number }>('share/v5/share', 'tarvex.my.post.update')
