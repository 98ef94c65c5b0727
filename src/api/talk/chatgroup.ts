import { action, repeatable } from '../action'
import type { ChatMessage, MessagePage, MessageRange, MessageSendReply } from './message'

/** How many ask to join the groups that the member leads. */
export const getVerifyCount = repeatable<object, { Count?: number }>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.verifylist.count.get'
)
/** The member has seen the messages up to this one. */
export const readGroupMessages = repeatable<{ ChatGroupID: number; ChatGroupMessageID: number }>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.message.read'
)

/** IsNeedVerify 1: its admin has to agree. */
export const applyToJoin = repeatable<
  { ChatGroupID: number | string; InviterMemberID?: number | string },
  { IsNeedVerify?: number }
>('share/v1/chatgroup', 'tarvex.chatgroup.join.apply')

export interface ChatGroupDetail {
  ChatGroupID: number
  GroupName: string
  /** its room on the messaging server */
  GroupTag: string
  GroupNotice: string
  GroupIconPath: string
  MemberCount: number
  /** the crop it is about */
  CategoryID: number
  CategoryName: string
  CategoryIconPath: string
  IsNeedVerify: number
}
/** A member's own place in a group; empty when he has never applied. */
export interface ChatGroupMemberDetail {
  ChatGroupMemberID: number
  /** 1 admin, 2 member */
  GroupRoleID: number
  /** 1 applied, 2 belongs to it, 3 refused, 4 has left, 5 removed, 6 blocked */
  ChatGroupMemberStatusID: number
  /** 1: muted */
  IsForbid: number
  /** since when he belongs to it */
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
// These carry a file: $pubUploadFile sends them.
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
/** For the member alone. */
export const removeGroupMessages = repeatable<GroupMessages, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.message.remove'
)
/** For everybody. */
export const removeGroupMessagesByAdmin = repeatable<GroupMessages, MessageSendReply>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.message.removebyadmin'
)
/** All of them, for the member alone. */
export const clearGroupMessages = repeatable<GroupKey>('share/v1/chatgroup', 'tarvex.chatgroup.message.clear')

/** Pictures (2) or films (4) of one day. */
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

// What an admin does with members. ForbidTimeID: how long, see the group's durations.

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
/** One record for each; its MemberID is the removed member. */
export const kickOutMembers = repeatable<GroupKey & { KickoutMemberIDList: number[] }, MessageSendReply[]>(
  'share/v1/chatgroup',
  'tarvex.chatgroup.member.batchkickout'
)

interface ChatGroupApply {
  ChatGroupMemberID: number
  Nickname: string
  ImagePath: string
  /** rank */ IconPath: string
  ProvinceName: string
}
export interface AppliedGroup {
  GroupIconPath: string
  GroupName: string
  ApplyList?: ChatGroupApply[]
}
export const getApplies = repeatable<object, AppliedGroup[]>('share/v1/chatgroup', 'tarvex.chatgroup.verifylist.get')
/** ResultID 1: let in; 2: refused. */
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
  /** 1 admin, 2 member */ GroupRoleID: number
  /** of an official expert */ TeacherID?: number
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
/** Pins it, or lets it go again. */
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
