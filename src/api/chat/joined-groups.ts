import { repeatable } from '../action'
import type { LastMessage } from './message'

export interface JoinedChatGroup {
  ChatGroupID: number
  GroupName: string
  /** the room on the messaging server, and the member's name there */
  GroupTag: string
  GroupMemberTag: string
  /** the group's picture has one of these two names */
  GroupIconPath?: string
  IconPath?: string
  /** shown instead of `GroupName` */
  Nickname?: string
  /** 1 applied, 2 member, 3 rejected */
  ChatGroupMemberStatusID?: number
  MemberCount?: number
  UnreadCount?: number
  TimeStr?: string
  ApplyTime?: string
  VerifyTime?: string
  /** 1: a message mentions the member */
  IsCalled?: number
  LastMessage?: Partial<LastMessage> & { ChatGroupMessageID?: number; MessageTypeID?: number | string }
}
export const getJoinedChatGroups = repeatable<object, JoinedChatGroup[]>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.joined.list.get'
)

/** A group that a teacher looks after. */
export interface ServedChatGroup {
  ChatGroupID: number
  GroupName: string
  GroupIconPath: string
  UnreadCount: number
  /** 1: a message mentions the teacher */
  IsCalled: 0 | 1
  LastMessage?: LastMessage
}
export const getTeacherGroupStat = repeatable<
  object,
  { GroupCount?: number; UnreadGroupCount?: number; UnreadMessageCount?: number; GroupList?: ServedChatGroup[] }
>('share/v1/chatgroup', 'tarvex.chatgroup.teacher.stat')
