import { repeatable } from '../action'

/** Who follows whom, and what others liked or saved of the member's posts. */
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
  /** whether the signed-in member follows this one */
  IsFollowed: 0 | 1
  SourceName?: 'Post' | 'PostComment'
  /** 2: the content can no longer be viewed; 3: the comment cannot */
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
