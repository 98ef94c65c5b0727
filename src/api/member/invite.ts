import { repeatable } from '../action'

interface InvitedFriend {
  MemberID?: number
  ImagePath: string
  Nickname: string
  Score?: number
}
// The tab character at the end is part of the action's name.
export const getInvitedFriends = repeatable<
  { PageID: number; PageSize: number },
  { InviteRecordList?: InvitedFriend[]; InviteRecordCount?: number; InviteScore?: number }
>('/share/v1/invite', 'tarvex.invite.list.get\t')
export const getInvitePosters = repeatable<object, { PosterList?: { ImagePath: string }[] }>(
  'share/v1/invite',
  'tarvex.invite.posterimagepath.get'
)
