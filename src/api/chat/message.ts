import { repeatable } from '../action'
import type { ConsultQueueEntry } from './consult'

/** The newest message of a conversation, for the preview in lists. */
export interface LastMessage {
  /** 1 text, 2 picture, 3 voice message, 4 video, 5 card */
  MessageFormatID: number
  MessageContent?: string | { CardType?: string }
  /** length of a voice message in seconds */
  ResourceDuration?: number | string
  /** the sender */
  Nickname?: string
}

/** An item that is recommended in a chat. */
export interface GoodsCard {
  CardType: 'Goods'
  GoodsID: number
  GoodsAliasName: string
  ThumbImagePath: string
  GoodsAttributeList: string[]
  Price: string
  /** the price of items that are sold for points */
  ScorePrice?: number | string
  /** the teacher who recommends the item, or 0 */
  TeacherID?: number | string
}
/** Offers the farmer a consultation about another crop. */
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

/** The content of a message, or a change to earlier messages. */
export interface MessageBody {
  /** a member's message, or a notice */
  type: 'user' | 'system'
  format: 'text' | 'picture' | 'audio' | 'video' | 'card'
  /** text, path of a file, or card */
  body: string | { CardType?: string }
  /** the review: 1 approved, 2 rejected, 3 in progress */
  result?: number
  /** why the message was rejected; shown to its sender */
  reason?: string
  /** preview picture of a video */
  ThumbImagePath?: string
  /** absent in ordinary messages; "revoke", "change"; in groups also "remove", "forbid", "resotre", "kick", "block" */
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
 * One message of a chat. The service stores it, and the sender's phone also sends it directly to the receiver. Numbers
 * may arrive as texts.
 */
export interface ChatMessage {
  /** the sender */
  MemberID: number
  /** 1 notice, 2 message from a person */
  MessageTypeID: number | string
  /** 8 conversation ended, 9 details of the conversation changed, 10 transferred to another teacher */
  MessageActionID?: number | string
  MessageFormatID?: number
  MessageBody: MessageBody
  /** text or path of a file. Cards are always in `MessageBody`, and sometimes here too. */
  MessageContent?: MessageBody['body']
  MessageSender?: MessageSender
  QuoteMessageID?: number | string
  QuoteMessageDetail?: ChatMessage | null
  /** length of a voice message or video in seconds */
  ResourceDuration?: number | string
  /** transcript of a voice message */
  AudioContent?: string
  ThumbImagePath?: string
  IsRead?: number
  /** 0: the receiver has not listened to the voice message yet */
  IsHear?: number | string
  /** true: the transcript of the voice message is shown; set by the app, not by the service */
  isChangeText?: boolean
  AddTime?: string

  // In a group
  ChatGroupID?: number
  ChatGroupMessageID?: number
  /** 2: this record reports the review of an earlier message */
  approvalState?: number
  /** the sender's role: 1 admin, 2 member */
  GroupRoleID?: number
  /** the sender's membership: 2 member, 5 removed, 6 blocked */
  ChatGroupMemberStatusID?: number
  // The member that an admin has muted, unmuted, removed or blocked
  ForbidMemberID?: number
  CancelMemberID?: number
  KickoutMemberID?: number
  BlockMemberID?: number

  // In a consultation
  ConsultMessageID?: number
  ConsultID?: number
  CategoryID?: number
  ConsultMemberID?: number
  /** 1: the sender has ended the consultation */
  tagType?: number
  /** 1: the message starts a new consultation */
  IsNewConsult?: number
  /** of the message that ends a consultation: 1 not yet evaluated, 2 evaluated */
  EvaluateStatusID?: number | string
  OldTeacherID?: number
  NewTeacherID?: number
  /** the entry that a new consultation gets in its teacher's queue */
  SessionDetail?: { Wait?: ConsultQueueEntry }

  // In a chat with customer service
  ConsultCustomerID?: number
  SystemID?: number
  CustomerSystemID?: number
  /** the sender: the member's id, or 0 for the staff */
  CustomerID?: number
  /** "read": the record only reports that the sender has read the messages */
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

/** An entry of the message tab. */
export interface ChatIndexEntry {
  /** 1 consultation, 2 group, 3 notices, 4 customer service, 5 posts of followed members, 6 weather warnings */
  MessageTypeID: number
  Title: string
  /** for types 3 and 4 relative to `staticMessageCenterImgeUrl` */
  IconPath: string
  ShowLastTime: string
  UnreadCount?: number | string

  // A group
  MemberCount?: number
  /** 1 applied, 2 member, 3 rejected */
  MessageStatusID?: number
  MessageStatus?: string
  /** `IsCalled` 1: a message mentions the member */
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
/** `MessageTypeID` 0: all types. */
export const getMessageList = repeatable<
  { MessageTypeID: number; Keywords: string },
  { List?: ChatIndexEntry[]; TotalUnreadCount?: number }
>('share/v3/chatindex', 'tarvex.message.list.get')

/** The reply to every sent message: the stored message, and the notice that the service may have stored before it. */
export interface MessageSendReply extends ChatMessage {
  HasSystemMessage?: number
  SystemConsultMessageID?: number
  SystemMessageActionID?: number
  SystemMessageBody?: { type: 'system'; body: string }
  /** messaging account of the consultation's current teacher */
  TeacherImUser?: string
  AdminImUser?: string
  CustomerImUser?: string
}

export interface MessagePage {
  List?: ChatMessage[]
  /** the first unread message */
  ViewFirstMessageID?: number
  UnreadCount?: number
  HasNextPage?: number
}
export interface MessageRange {
  BeforeMessageID?: number
  AfterMessageID?: number
  IsViewMore?: 0 | 1
}
/** The range for the newest messages. Requests must contain all three fields. */
export const newestMessages: Required<MessageRange> = { BeforeMessageID: 0, AfterMessageID: 0, IsViewMore: 0 }
