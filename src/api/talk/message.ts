import { repeatable } from '../action'
import type { ConsultQueueEntry } from './consult'

/** The newest message of a conversation, as lists preview it. MessageFormatID 1: text; 2: picture; 3: voice; 4: video; 5: card. */
export interface LastMessage {
  MessageFormatID: number
  MessageContent?: string | { CardType?: string }
  /** seconds of a voice */
  ResourceDuration?: number | string
  /** who sent it */
  Nickname?: string
}

/** Goods that are recommended in a chat. */
export interface GoodsCard {
  CardType: 'Goods'
  GoodsID: number
  GoodsAliasName: string
  ThumbImagePath: string
  GoodsAttributeList: string[]
  Price: string
  /** what they cost in points, when they are sold for points */
  ScorePrice?: number | string
  /** the teacher who recommends them; 0 for none */
  TeacherID?: number | string
}
/** A consultation about another crop, offered to the farmer. */
export interface CategoryChangeCard {
  CardType: 'CategoryChange'
  CardTitle: string
  CategoryID: number
  CategoryName: string
  CategoryIconPath: string
  /** the proposed teacher, if any */
  TeacherID?: number | string
  ServiceTeacher: string
  TeacherPortriat?: string
}

/** What a chat record says, and what it does to the conversation. */
export interface MessageBody {
  /** a member's message, or a notice */
  type: 'user' | 'system'
  format: 'text' | 'picture' | 'audio' | 'video' | 'card'
  /** text, path of the file, or card */
  body: string | { CardType?: string }
  /** the review: 1 passed, 2 refused, 3 under way */
  result?: number
  /** why it was refused, for its sender */
  reason?: string
  /** the poster of a video */
  ThumbImagePath?: string
  /** absent for an ordinary message; "revoke", "change", and in a group "remove", "forbid", "resotre", "kick", "block" */
  action?: string
  /** the messages that `action` concerns */
  messageList?: number[]
}

export interface MessageSender {
  MemberID?: number
  Nickname?: string
  ImagePath?: string
  RankPath?: string
  RoleName?: string
  /** 0 for a farmer */
  TeacherID?: number | string
  TeacherInfo?: { TeacherID?: number; ServiceRoleID?: number | string; IsInWork?: number }
  /** 1: muted in the group */
  IsForbid?: number
  CustomerID?: number
}

/**
 * One message of a chat, as the service stores it and one phone hands it to another. Numbers may arrive as digit
 * texts.
 */
export interface ChatMessage {
  /** who sent it */
  MemberID: number
  /** 1 notice, 2 message of a member */
  MessageTypeID: number | string
  /** 8: the conversation has ended; 9: its detail has changed; 10: another teacher has it now */
  MessageActionID?: number | string
  MessageFormatID?: number
  MessageBody: MessageBody
  /** what the row shows: text or path of the file. A card stands in `MessageBody`, and here only sometimes. */
  MessageContent?: MessageBody['body']
  MessageSender?: MessageSender
  QuoteMessageID?: number | string
  QuoteMessageDetail?: ChatMessage | null
  /** seconds of a voice or a video */
  ResourceDuration?: number | string
  /** what a voice says */
  AudioContent?: string
  ThumbImagePath?: string
  IsRead?: number
  /** "0": a voice that its receiver has not listened to */
  IsHear?: number | string
  /** The words of a voice are shown under it; only this phone knows. */
  isChangeText?: boolean
  AddTime?: string

  // In a group
  ChatGroupID?: number
  ChatGroupMessageID?: number
  /** 2: the review has changed the state of a listed message */
  approvalState?: number
  /** the sender's: 1 admin, 2 member */
  GroupRoleID?: number
  /** the sender's: 2 belongs to the group, 5 removed, 6 blocked */
  ChatGroupMemberStatusID?: number
  // whom an admin has muted, let speak again, removed or blocked
  ForbidMemberID?: number
  CancelMemberID?: number
  KickoutMemberID?: number
  BlockMemberID?: number

  // In a consultation: a farmer's with the teachers of a crop
  ConsultMessageID?: number
  ConsultID?: number
  CategoryID?: number
  ConsultMemberID?: number
  /** 1: the other side has ended the consultation */
  tagType?: number
  /** 1: it opens a new consultation */
  IsNewConsult?: number
  /** on the end of a consultation: 1 not yet evaluated, 2 evaluated */
  EvaluateStatusID?: number | string
  OldTeacherID?: number
  NewTeacherID?: number
  /** the new consultation, for the queue of its teacher */
  SessionDetail?: { Wait?: ConsultQueueEntry }

  // In the chat with the customer service
  ConsultCustomerID?: number
  SystemID?: number
  CustomerSystemID?: number
  /** who sent it: the member, or 0 for the staff */
  CustomerID?: number
  /** tells that the other side has read the message */
  actionType?: 'read'
}

export const getTeacherUnreadCount = repeatable<{ TeacherID?: number }, { WaitCount: number }>(
  'share/v2/consult',
  'tarvex.teacher.unreadcount.get'
)
export const getTotalUnreadCount = repeatable<
  { MessageTypeID: number; Keywords: string },
  { TotalUnreadCount: number }
>('share/v2/chatindex', 'tarvex.message.totalunreadcount.get')

/**
 * What has brought a member messages. MessageTypeID 1: a consultation; 2: a group; 3: notices of one kind; 4: the
 * customer service; 5: posts of the members he follows; 6: weather warnings.
 */
export interface ChatIndexEntry {
  MessageTypeID: number
  Title: string
  /** of 3 and 4 it follows `staticMessageCenterImgeUrl` */
  IconPath: string
  ShowLastTime: string
  UnreadCount?: number | string

  // A group
  MemberCount?: number
  /** the member has applied (1), belongs to it (2) or was refused (3) */
  MessageStatusID?: number
  MessageStatus?: string
  /** IsCalled 1: a message mentions the member */
  OtherParam?: { ChatGroupID?: number; IsCalled?: 0 | 1 }

  /** the crop of a consultation */
  CategoryID?: number
  /** the newest message, notice, post or warning */
  MessageData?: Partial<LastMessage> & {
    ConsultID?: number
    TemplateCategoryID?: number
    Content?: string
    Summary?: string
  }
}
/** MessageTypeID 0: of every kind. */
export const getMessageList = repeatable<
  { MessageTypeID: number; Keywords: string },
  { List?: ChatIndexEntry[]; TotalUnreadCount?: number }
>('share/v3/chatindex', 'tarvex.message.list.get')

/** The stored message that answers every send, with the notice that the service has stored before it. */
export interface MessageSendReply extends ChatMessage {
  HasSystemMessage?: number
  SystemConsultMessageID?: number
  SystemMessageActionID?: number
  SystemMessageBody?: { type: 'system'; body: string }
  /** who serves the consultation now */
  TeacherImUser?: string
  AdminImUser?: string
  CustomerImUser?: string
}

/** One page of a conversation. */
export interface MessagePage {
  List?: ChatMessage[]
  ViewFirstMessageID?: number
  UnreadCount?: number
  HasNextPage?: number
}
export interface MessageRange {
  BeforeMessageID?: number
  AfterMessageID?: number
  IsViewMore?: 0 | 1
}
/** Every request for messages names all of them: 0 where there is none. */
export const newestMessages: Required<MessageRange> = { BeforeMessageID: 0, AfterMessageID: 0, IsViewMore: 0 }
