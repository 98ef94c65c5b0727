import { action, repeatable } from '../action'
import type { ChatMessage, MessagePage, MessageRange, MessageSendReply } from './message'

/** Returns how many applications to join the user's groups are waiting for approval. */
export const getVerifyCount = repeatable<object, { Count?: number }>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.verifylist.count.get'
)
/** Marks the messages up to this one as read. */
export const readGroupMessages = repeatable<{ ChatGroupID: number; ChatGroupMessageID: number }>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.message.read'
)

/** `IsNeedVerify` 1: an admin must approve the application. */
export const applyToJoin = repeatable<
  { ChatGroupID: number | string; InviterMemberID?: number | string },
  { IsNeedVerify?: number }
>('share/v1/chatgroup', 'tarvex.chatgroup.join.apply')

export interface ChatGroupDetail {
  ChatGroupID: number
  GroupName: string
  /** the group's room on the messaging server */
  GroupTag: string
  GroupNotice: string
  GroupIconPath: string
  MemberCount: number
  /** the group's crop */
  CategoryID: number
  CategoryName: string
  CategoryIconPath: string
  IsNeedVerify: number
}
/** The user's membership in a group; empty without an application. */
export interface ChatGroupMemberDetail {
  ChatGroupMemberID: number
  /** 1 admin, 2 member */
  GroupRoleID: number
  /** 1 applied, 2 member, 3 rejected, 4 left, 5 removed, 6 blocked */
  ChatGroupMemberStatusID: number
  /** 1: muted */
  IsForbid: number
  /** when the user joined */
  VerifyTime: string
}
interface GroupKey {
  ChatGroupID: number | string
}
export const getGroupBasicInfo = repeatable<
  GroupKey,
  { ChatGroupDetail?: Partial<ChatGroupDetail>; ChatGroupMemberDetail?: Partial<ChatGroupMemberDetail> }
>('share/v1/chatgroup', 'tarvex.chatgroup.basicinfo.get')

// Messages

export const getGroupMessages = repeatable<GroupKey & Required<MessageRange>, MessagePage>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.messagelist.get'
)
export const sendGroupText = action<GroupKey & { Content: string; QuoteMessageID: number | '' }, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.groupchat.send.text'
)
export const sendGroupPicture = action<GroupKey & { pic: Blob }, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.groupchat.send.picture',
  { timeout: 100000 }
)
export const sendGroupGoods = action<GroupKey & { CategoryID: number; GoodsID: number }, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.groupchat.send.goods'
)
// Send these with `$pubUploadFile`, which adds the file.
export const sendGroupVideo = action<
  GroupKey & { MemberID?: number; ResourceDuration: number; pic: string },
  MessageSendReply
>('share/v1/chatgroup', 'tarvex.groupchat.send.video')
export const sendGroupAudio = action<
  GroupKey & { MemberID?: number; ResourceDuration: number; AudioContent: string },
  MessageSendReply
>('share/v1/chatgroup', 'tarvex.groupchat.send.audio')
export const recognizeGroupAudio = repeatable<{ ChatGroupMessageID: number }, { AudioContent: string }>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.audio.recognize'
)

type GroupMessages = GroupKey & { ChatGroupMessageIDList: number[] }
export const revokeGroupMessages = repeatable<GroupMessages, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.message.revoke'
)
/** Removes messages for the user only. */
export const removeGroupMessages = repeatable<GroupMessages, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.message.remove'
)
/** Removes messages for all members of the group. */
export const removeGroupMessagesByAdmin = repeatable<GroupMessages, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.message.removebyadmin'
)
/** Removes all messages for the user only. */
export const clearGroupMessages = repeatable<GroupKey>('share/v1/chatgroup', 'tarvex.chatgroup.message.clear')

/** The pictures or videos of one day. */
export interface MediaDayGroup {
  Date: string
  ResourceList: ChatMessage[]
}
export interface MessageSearch {
  PageID: number
  PageSize: number
  SearchContent: string
}
export interface ResourceSearch {
  PageID: number
  PageSize: number
  /** 2 pictures, 4 videos */
  MessageFormatID: number
}
export const searchGroupMessages = repeatable<GroupKey & MessageSearch, ChatMessage[]>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.message.search'
)
export const searchGroupResources = repeatable<GroupKey & ResourceSearch, MediaDayGroup[]>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.message.resource.search'
)

// Only for admins. `ForbidTimeID` 1 to 6 mutes for 5 minutes, 30 minutes, 1 day, 3 days, 1 week or permanently.

export const forbidMember = repeatable<GroupKey & { ForbidMemberID: number; ForbidTimeID: number }, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.member.forbid'
)
export const cancelForbid = repeatable<GroupKey & { CancelMemberID: number }, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.member.cancelforbid'
)
export const kickOutMember = repeatable<GroupKey & { KickoutMemberID: number }, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.member.kickout'
)
export const blockMember = repeatable<GroupKey & { BlockMemberID: number }, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.member.block'
)
/** Returns one record for each removed member, whose id is its `MemberID`. */
export const kickOutMembers = repeatable<GroupKey & { KickoutMemberIDList: number[] }, MessageSendReply[]>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.member.batchkickout'
)

interface ChatGroupApply {
  ChatGroupMemberID: number
  Nickname: string
  ImagePath: string
  /** badge of the rank */
  IconPath: string
  ProvinceName: string
}
export interface AppliedGroup {
  GroupIconPath: string
  GroupName: string
  ApplyList?: ChatGroupApply[]
}
export const getApplies = repeatable<object, AppliedGroup[]>('share/v1/chatgroup', 'tarvex.chatgroup.verifylist.get')
/** `ResultID` 1 approve, 2 reject */
export const verifyApply = repeatable<{ ChatGroupMemberID: number; ResultID: 1 | 2 }>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.apply.verify'
)
export const verifyApplies = repeatable<{ ChatGroupMemberID: 0; ResultID: 1 | 2; ChatGroupMemberIDList: number[] }>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.apply.batchverify'
)

// A group's settings

export interface ChatGroupMember {
  MemberID: number
  Nickname: string
  ImagePath: string
  /** 1 admin, 2 member */
  GroupRoleID: number
  /** only for teachers */
  TeacherID?: number
}
export interface GroupInfo {
  GroupName?: string
  GroupIconPath?: string
  GroupNotice?: string
  /** when the notice was written */
  NoticeTime?: string
  MemberCount?: number
  /** 1: pinned */
  IsTop?: number
  ChatGroupMemberList?: ChatGroupMember[]
}
export const getGroupInfo = repeatable<GroupKey, GroupInfo>('share/v1/chatgroup', 'tarvex.chatgroup.info.get')
export const getGroupSettings = repeatable<GroupKey, GroupInfo>('share/v2/chatgroup', 'tarvex.chatgroup.info.get')
export const getGroupMembers = repeatable<
  GroupKey & { PageID: number; PageSize: number },
  { Count?: number; ChatGroupMemberList?: ChatGroupMember[] }
>('share/v2/chatgroup', 'tarvex.chatgroup.chatgroupmemberlist.get')
export const renameGroup = repeatable<GroupKey & { GroupName: string }>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.groupname.modify'
)
export const changeNotice = repeatable<GroupKey & { NoticeContent: string }>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.groupnotice.modify'
)
/** Pins the group to the top of the list, or unpins it. */
export const toggleTop = action<GroupKey>('share/v1/chatgroup', 'tarvex.chatgroup.settop')
export const exitGroup = repeatable<GroupKey>('share/v1/chatgroup', 'tarvex.chatgroup.exitgroup')

// Finding a group

export interface ChatGroupSummary {
  ChatGroupID: number
  GroupName: string
  GroupIconPath: string
  GroupNotice: string
  ChatGroupMemberStatusID?: number
}
export const getGroupCategories = repeatable<object, { CategoryID: number; CategoryName: string }[]>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.topcategory.get'
)
export interface GroupSection {
  CategoryID: number
  CategoryName: string
  ChatGroupList?: ChatGroupSummary[]
}
export const getGroupsOfCategory = repeatable<{ PageID: number; PageSize: number; CategoryID: number }, GroupSection[]>(
  'share/v1/chatgroup',
  'tarvex.topcategory.chatgroup.list.get'
)
export const searchGroups = repeatable<{ Keyword: string }, ChatGroupSummary[]>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.list.search'
)

export const getGroupPoster = repeatable<GroupKey, { ImagePath?: string; ImagePathUrl?: string }>(
  'share/v1/invite',
  'tarvex.chatgroup.posterimagepath.get'
)
export const getGroupInvitation = repeatable<
  GroupKey & { InviterMemberID: number | string },
  {
    ChatGroupDetail?: Partial<ChatGroupDetail>
    MemberDetail?: { ImagePath?: string; Nickname?: string }
  }
>('share/v1/invite', 'tarvex.chatgroup.invitation.get')
