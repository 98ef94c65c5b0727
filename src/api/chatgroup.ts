import { action } from './action'
import type { LastMessage } from './message'

export interface JoinedChatGroup {
  ChatGroupID: number
  GroupName: string
  /** room name and the member's name in it */
  GroupTag: string
  GroupMemberTag: string
  GroupIconPath?: string
  /** the name that the member has given the group */
  Nickname?: string
  /** 1 applied, 2 belongs to it, 3 refused */
  ChatGroupMemberStatusID?: number
  MemberCount?: number
  UnreadCount?: number | string
  TimeStr?: string
  ApplyTime?: string
  VerifyTime?: string
  /** 1: a message mentions him */
  IsCalled?: number
  LastMessage?: Partial<LastMessage> & { ChatGroupMessageID?: number; MessageTypeID?: number | string }
}
export const getJoinedChatGroups = action<object, JoinedChatGroup[]>('share/v1/chatgroup', 'tarvex.chatgroup.joined.list.get')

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
export const getTeacherGroupStat = action<object, { GroupCount?: number; UnreadGroupCount?: number; UnreadMessageCount?: number; GroupList?: ServedChatGroup[] }>(
  'share/v1/chatgroup', 'tarvex.chatgroup.teacher.stat')

/** How many ask to join the groups that the member leads. */
export const getVerifyCount = action<object, { Count?: number | string }>('share/v1/chatgroup', 'tarvex.chatgroup.verifylist.count.get')
/** The member has seen the messages up to this one. */
export const readGroupMessages = action<{ ChatGroupID: number; ChatGroupMessageID: number }>('share/v1/chatgroup', 'tarvex.chatgroup.message.read')

export const applyToJoin = action<{ ChatGroupID: number | string }>('share/v1/chatgroup', 'tarvex.chatgroup.join.apply')
