import { repeatable } from '../action'

/**
 * An entry of the member's lists: followed members, fans, and others' likes and favourites of the member's posts.
 * Comments can be liked too.
 */
export interface MyListEntry {
  Nickname: string
  ImagePath: string
  RankIconPath: string
  /** empty for a farmer */
  TeacherInfo: { IconPath?: string }
  ProvinceName: string
  ShowTime: string
  /** the fan */
  MemberID?: number
  /** the followed member */
  FollowMemberID?: number
  /** 1: the user follows this member */
  IsFollowed: 0 | 1
  SourceName?: 'Post' | 'PostComment'
  /** 2: the post is no longer available; 3: the comment is no longer available */
  SourceStatusID?: number
  PostID?: number
  CommentContent?: string
}

const list = (name: string) =>
  repeatable<{ PageID: number; PageSize: number }, { List: MyListEntry[]; Count: number }>('share/v1/my', name)
export const getMyFollowed = list('tarvex.my.followed.get')
export const getMyFans = list('tarvex.my.fans.get')
export const getMyLikes = list('tarvex.my.like.get')
export const getMyPostFavorites = list('tarvex.my.postfavorite.get')
