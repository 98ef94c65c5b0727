import { action } from './action'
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

/** What a chat record says, and what it does to the conversation. */
export interface MessageBody {
  /** a member's message, or a notice */
  type: 'user' | 'system'
  format: 'text' | 'picture' | 'audio' | 'video' | 'card'
  /** text, path of the file, or card */
  body: string | { CardType?: string }
  /** absent for an ordinary message; "revoke", "change", and in a group "remove", "forbid", "resotre", "kick", "block" */
  action?: string
  /** the messages that `action` concerns */
  messageList?: number[]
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
  /** what the row shows: text, path of the file, or card */
  MessageContent?: MessageBody['body']
  MessageSender?: { MemberID?: number; Nickname?: string; CustomerID?: number | string }
  ResourceDuration?: number | string
  AddTime?: string

  // In a group
  ChatGroupID?: number
  ChatGroupMessageID?: number
  /** 2: the review has changed the state of a listed message */
  approvalState?: number

  // In a consultation: a farmer's with the teachers of a crop
  ConsultMessageID?: number
  ConsultID?: number
  CategoryID?: number
  ConsultMemberID?: number
  /** 1: the other side has ended the consultation */
  tagType?: number
  /** 1: it opens a new consultation */
  IsNewConsult?: number
  OldTeacherID?: number
  NewTeacherID?: number
  /** the new consultation, for the queue of its teacher */
  SessionDetail?: { Wait?: ConsultQueueEntry }

  // In the chat with the customer service
  ConsultCustomerID?: number
  SystemID?: number
  /** tells that the other side has read the message */
  actionType?: 'read'
}

export const getTeacherUnreadCount = action<{ TeacherID?: number }, { WaitCount: number }>('share/v2/consult', 'tarvex.teacher.unreadcount.get')
export const getTotalUnreadCount = action<{ MessageTypeID: number; Keywords: string }, { TotalUnreadCount: number }>(
  'share/v2/chatindex', 'tarvex.message.totalunreadcount.get')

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
  MessageData?: Partial<LastMessage> & { ConsultID?: number; TemplateCategoryID?: number; Content?: string; Summary?: string }
}
/** MessageTypeID 0: of every kind. */
export const getMessageList = action<{ MessageTypeID: number; Keywords: string }, { List?: ChatIndexEntry[]; TotalUnreadCount?: number }>(
  'share/v3/chatindex', 'tarvex.message.list.get')
