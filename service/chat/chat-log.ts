import type { MediaDayGroup, MessageSearch, ResourceSearch } from '../../src/api/chat/chatgroup'
import type { ChatMessage, MessageBody, MessagePage, MessageRange, MessageSender } from '../../src/api/chat/message'
import { $formatDateTimeS } from '../../src/utils/dates'
import type { Member } from '../content/members'
import { page } from '../host/answer'

type KeyName = 'ConsultMessageID' | 'ChatGroupMessageID'
/** The messages of a consultation, of all groups or of the customer service, sorted by key. The first key is 101. */
export type Log = ChatMessage[]
export const keyOf = (message: ChatMessage) => Number(message.ConsultMessageID ?? message.ChatGroupMessageID)

const senderOf = ({ MemberID, Nickname, ImagePath, TeacherInfo }: Member): MessageSender => ({
  MemberID,
  Nickname,
  ImagePath,
  RankPath: '',
  RoleName: TeacherInfo ? '老师' : '',
  TeacherID: TeacherInfo?.TeacherID ?? 0,
  TeacherInfo: TeacherInfo && {
    TeacherID: TeacherInfo.TeacherID,
    ServiceRoleID: TeacherInfo.ServiceRoleID,
    IsInWork: TeacherInfo.IsInWork
  }
})

const formats: MessageBody['format'][] = ['text', 'picture', 'audio', 'video', 'card']

/** Adds a message of a member to the log. With the type "system" it is a notice. */
export function write(
  log: Log,
  keyName: KeyName,
  member: Member,
  body: Pick<MessageBody, 'format' | 'body'> & Partial<MessageBody>,
  more: Partial<ChatMessage> = {},
  time = Date.now()
): ChatMessage {
  const key = Math.max(100, ...log.map(keyOf)) + 1
  const message: ChatMessage = {
    [keyName]: key,
    MemberID: member.MemberID,
    MessageTypeID: 2,
    MessageActionID: 0,
    MessageFormatID: formats.indexOf(body.format) + 1,
    MessageBody: { type: 'user', result: 1, reason: '', ...body },
    MessageContent: body.body,
    MessageSender: senderOf(member),
    AddTime: $formatDateTimeS(time),
    IsRead: 0,
    ...more
  }
  const quoted = log.find(each => keyOf(each) === Number(message.QuoteMessageID))
  if (quoted) message.QuoteMessageDetail = quoted
  log.push(message)
  return message
}

const pageSize = 20

/** Returns the messages before or after a key. Without a key, returns the newest. */
export function messagesNear(
  log: Log,
  { BeforeMessageID, AfterMessageID, IsViewMore }: { [Name in keyof MessageRange]: number | '' }
): Log {
  const before = Number(BeforeMessageID) || 0
  const after = Number(AfterMessageID) || 0
  if (before) return log.filter(each => keyOf(each) < before).slice(-pageSize)
  return after
    ? log.filter(each => keyOf(each) > after).slice(0, Number(IsViewMore) ? undefined : pageSize)
    : log.slice(-pageSize)
}

/** Returns these messages with the reader's unread count and first unread message. */
export function pageOf(log: Log, range: MessageRange, isUnread: (message: ChatMessage) => boolean): MessagePage {
  const unread = log.filter(isUnread)
  const List = messagesNear(log, range)
  return {
    List,
    HasNextPage: List.length && List.at(-1) !== log.at(-1) ? 1 : 0,
    UnreadCount: unread.length,
    ViewFirstMessageID: unread[0] ? keyOf(unread[0]) : 0
  }
}

/** Recalls messages: replaces them with a notice, which is returned. */
export function recall(log: Log, keys: (number | string)[], member: Member): MessageBody {
  const messageList = keys.map(Number)
  const notice: MessageBody = {
    type: 'system',
    format: 'text',
    body: `${member.Nickname}撤回了一条消息`,
    result: 1,
    action: 'revoke',
    messageList
  }
  for (const message of log) {
    if (messageList.includes(keyOf(message)))
      Object.assign(message, { MessageBody: notice, MessageContent: notice.body, MessageActionID: 2 })
  }
  return notice
}

const newestFirst = (log: Log, fits: (message: ChatMessage) => boolean) =>
  log.filter(message => message.MessageBody.type === 'user' && fits(message)).toReversed()

/** Text messages that contain the search text, newest first. */
export const searchTexts = (log: Log, { SearchContent, PageID, PageSize }: MessageSearch) =>
  page(
    newestFirst(
      log,
      ({ MessageFormatID, MessageContent }) =>
        MessageFormatID === 1 && Boolean(SearchContent) && String(MessageContent).includes(SearchContent)
    ),
    PageID,
    PageSize
  )

/** Pictures or videos grouped by day, newest first. */
export function searchMedia(log: Log, { MessageFormatID, PageID, PageSize }: ResourceSearch): MediaDayGroup[] {
  const found = page(
    newestFirst(log, message => message.MessageFormatID === Number(MessageFormatID)),
    PageID,
    PageSize
  )
  const days = new Map<string, ChatMessage[]>()
  for (const message of found) {
    const day = message.AddTime!.slice(0, 10)
    days.set(day, [...(days.get(day) ?? []), message])
  }
  return [...days].map(([Date, ResourceList]) => ({ Date, ResourceList }))
}
