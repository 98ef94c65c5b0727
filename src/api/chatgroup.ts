import { action } from './action'

export interface JoinedChatGroup {
  ChatGroupID: number
  GroupName: string
  /** room name and the member's name in it */
  GroupTag: string
  GroupMemberTag: string
  LastMessage?: { ChatGroupMessageID: number }
}
export const getJoinedChatGroups = action<object, JoinedChatGroup[]>('share/v1/chatgroup', 'tarvex.chatgroup.joined.list.get')
