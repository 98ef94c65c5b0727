import { action, repeatable } from '../action'
import type { CropCategory } from '../farm/category'
import type { GoodsListEntry } from '../goods/goods'
import type { TeacherInfo } from '../member/member'

/** What one post holds, in order. All paths are relative. */
export interface PostContentItem {
  PostContentID: number
  PostID: number
  /** 1: text, with a recording of it when there is a MediaPath; 2: picture; 3: voice; 4: video; 5: HTML; 6: picture with a text of its own */
  ContentTypeID: number
  PostContent: string
  MediaPath: string
  ThumbImagePath: string
  /** seconds */
  MediaDuration: number
  MediaWidth: number
  MediaHeight: number
  /** where the member left it, in seconds */
  MediaPlayPosition: number
}

/** Goods that the author recommends; they may be shown while `GoodsStatusID` is 1. */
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
  /** 2: an answer to a reply, shown after the name of the member answered */
  ReplyLevelID: number
  ReplyNickname: string
  ReplyCount: number
  /** of a reply: the comment under which it stands */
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
  /** empty when the author is a farmer */
  TeacherInfo: Partial<TeacherInfo>
  IsFollowed: 0 | 1
  PostTitle: string
  /** 1: article; 2: pictures, videos and text; 3: a voice with slides */
  PostFormatID: number
  /** 3: an audio lesson, whose media lie in the object store */
  PostTypeID: number
  PostContentList: PostContentItem[]
  /** the cover */
  ThumbImagePath: string
  IsVideoPost: 0 | 1
  /** 11: featured; 21 to 23: pinned */
  RecommendRankID: number
  CategoryID: number
  CategoryName: string
  IconPath: string
  ParentCategoryName: string
  ShowTime: string
  /** the same in lists */
  PublishShowTime: string
  ProvinceName: string
  Location: string
  ProvinceID: number
  CityID: number
  CountyID: number
  /** of the member's own posts. 1: under review; 2: approved; 3: rejected */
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
  /** the first ones */
  PostCommentList: PostComment[]
  MediaPlayPosition: number
}

/** Which list of posts: the screens opened from it keep to it. */
export interface FeedFilter {
  /** a menu of the feed, or another list: "personal", "favorite", "playback" */
  ShareType: string
  /** "all", "top" or "essence" */
  RecommendType: string
  Keywords?: string
}

/** What the post player is opened with, as its `param`. */
export interface PostPreviewParam {
  PostID: number
  /** which of the post's pictures and videos comes first */
  slide?: number
  /** the post's place in the list it was opened from */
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
/** The feed of knowledge brings the crop families by which it can be narrowed. */
export interface PostPage {
  List?: PostDetail[]
  Count: number
  KnowledgeCategoryList?: CropCategory[]
}
export const getPosts = repeatable<PostQuery, PostPage>('share/v5/share', 'tarvex.post.list.get')

type OnePost = { Detail?: PostDetail }
export const getPostDetail = repeatable<{ PostID: number }, OnePost>('share/v5/share', 'tarvex.post.detail.get')
/** The post as lists and players show it. */
export const getListedPost = repeatable<{ PostID: number }, OnePost>('share/v2/share', 'tarvex.post.detail.get')
/** A post of the member's own, reviewed or not. */
export const getMyPost = repeatable<{ PostID: number }, OnePost>('share/v1/my', 'tarvex.mypost.detail.get')

/** These turn on what is off, and off what is on; the reply does not say which. */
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
/** What became of a new comment. `result` 1: published; 2: refused, for this `reason`; 3: under review. */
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
/** The same, written beside the post player. */
export const addPlayerComment = action<CommentPlace & { PostID: number; CommentContent: string }, CommentVerdict>(
  'share/v5/share',
  'tarvex.post.comment.query'
)
export const addPlayerReply = action<CommentPlace & { PostCommentID: number; CommentContent: string }, CommentVerdict>(
  'share/v5/share',
  'tarvex.post.replycomment.query'
)

/** What a member no longer wants to see. 1: a post; 2: all of a member's. */
export interface Block {
  BlockTypeID: 1 | 2
  SourceID: number
}
export const blockPosts = repeatable<Block>('share/v3/share', 'tarvex.post.block.query')
export const unblockPosts = repeatable<Block>('share/v3/share', 'tarvex.post.unblock.query')

/** The member's own posts: all, or those in one state of review. */
export const getMyPosts = repeatable<{ PostStatusID: number; PageID: number; PageSize: number }, PostPage>(
  'share/v1/my',
  'tarvex.mypost.list.get'
)
export const getFavoritePosts = repeatable<{ RecommendType: string; PageID: number; PageSize: number }, PostPage>(
  'share/v5/share',
  'tarvex.my.favorite.get'
)
export const deleteMyPost = repeatable<{ PostID: number }>('share/v1/my', 'tarvex.my.post.delete')

/** A member as his own page shows him. */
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

/** A crop's own page: the crop, its group of farmers, the member's place in it, and his running consultation. */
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
  /** status 1: waits for approval; 2: member; 3: rejected; 5: removed; 6: blocked */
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
/** Publishes a post, once it has been reviewed. */
export const addPost = action<PostRecord>('share/v5/share', 'tarvex.member.share.query')
export const modifyPost = repeatable<PostRecord & { PostID: number }>('share/v5/share', 'tarvex.my.post.update')
