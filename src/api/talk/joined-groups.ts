import { repeatable } from '../action'
import type { LastMessage } from './message'

export interface JoinedChatGroup {
  ChatGroupID: number
  GroupName: string
  /** room name and the member's name in it */
  GroupTag: string
  GroupMemberTag: string
  /** its picture, under either name */
  GroupIconPath?: string
  IconPath?: string
  /** the name that the member has given the group */
  Nickname?: string
  /** 1 applied, 2 belongs to it, 3 refused */
  ChatGroupMemberStatusID?: number
  MemberCount?: number
  UnreadCount?: number
  TimeStr?: string
  ApplyTime?: string
  VerifyTime?: string
  /** 1: a message mentions him */
  IsCalled?: number
  LastMessage?: Partial<LastMessage> & { ChatGroupMessageID?: number; MessageTypeID?: number | string }
}
export const getJoinedChatGroups = repeatable<object, JoinedChatGroup[]>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.joined.list.get'
)

/** A group in which a teacher serves. */
export interface ServedChatGroup {
  ChatGroupID: number
  GroupName: string
  GroupIconPath: string
  UnreadCount: number
  /** 1: a message mentions him */
  IsCalled: 0 | 1
  LastMessage?: LastMessage
}
export const getTeacherGroupStat = repeatable<
  object,
  { GroupCount?: number; UnreadGroupCount?: number; UnreadMessageCount?: number; GroupList?: ServedChatGroup[] }
>('share/v1/chatgroup', 'tarvex.chatgroup.teacher.stat')
