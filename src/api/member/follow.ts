import { action, repeatable } from '../action'

export interface FollowedTeacher {
  FollowMemberID: number
  Nickname: string
  ImagePath: string
  ServiceRoleIconPath: string
  RankIconPath: string
  ProvinceName: string
  ShowFollowTime: string
  IsFollowed: 0 | 1
}
export const getFollowedTeachers = repeatable<
  { PageID: number; PageSize: number },
  { List: FollowedTeacher[]; Count: number }
>('share/v1/my', 'tarvex.myteacher.list.get')

/** Follows a member, or unfollows a followed one. */
export const toggleFollow = action<{ FollowMemberID: number }>('share/v1/share', 'tarvex.member.follow.query')
