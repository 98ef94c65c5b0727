import type { Reply } from '../../api/action'
import type { ChatMessage, MessagePage, MessageRange, MessageSendReply } from '../../api/chat/message'
import type { PickedFile, PickedVideo } from '../../platform/files'
import type { UploadWatch } from '../../platform/upload'
import type { KeyName } from './conversation'

/** The reply to a sent message. */
export type SentReply = Promise<Reply<MessageSendReply>>

/** Everything in which the three chats differ: consultation, group and customer service. */
export interface ChatSide {
  keyName: KeyName
  /** identifies this conversation among all of the member's */
  place: string
  /** name of the chat in messages to the user; without it, the other person's nickname */
  name?: () => string | undefined
  load: (range: MessageRange) => Promise<MessagePage>
  /** loads other data that may have changed during a connection loss */
  loadDetail?: () => Promise<unknown>
  /** tells the service that the member has read up to this message */
  markRead?: (key: number) => unknown
  isOwn: (message: ChatMessage) => boolean
  /** why nothing can be sent now; empty if sending is allowed */
  refusal?: () => string
  /** checks whether `refusal` still applies, after the user has tried to send */
  askAgain?: () => void
  /** why typing and switching to voice are blocked, and the hint in the text box; pictures and cards are allowed */
  silence?: () => { hint: string; reason: string } | undefined

  sendText: (Content: string, QuoteMessageID: number | '') => SentReply
  sendPicture: (pic: Blob) => SentReply
  sendVideo: (
    file: PickedVideo,
    fields: { ResourceDuration: number; pic: string },
    watch: UploadWatch
  ) => Promise<MessageSendReply | undefined>
  sendAudio: (
    file: PickedFile,
    fields: { ResourceDuration: number; AudioContent: string },
    watch: UploadWatch
  ) => Promise<MessageSendReply | undefined>
  /** lists a sent message and passes it to the other side; `AddTime` is set if it was sent some time ago */
  toSendFun: (reply: MessageSendReply, AddTime?: string) => unknown

  revoke: (key: number) => SentReply
  /** returns the text of a voice message in the list */
  recognize: (key: number) => Promise<string>
  /** `ItemName` of the request that turns a new recording into text */
  voicesOf: 'consult' | 'chatgroup'
  /** called when a received voice message is played for the first time */
  hear?: (message: ChatMessage) => unknown
  /** typeIDs of long-press tools that this chat does not have */
  withoutTools?: number[]
  removeMessages?: (keys: number[]) => unknown
  openCard?: (message: ChatMessage) => unknown
  /** called on a long press on the sender's picture */
  holdAvatar?: (message: ChatMessage) => unknown
  /** ms between the release of the talk button and the end of the recording */
  releaseDelay: number
  /** shows a toast when there are no older messages */
  saysNoMore?: boolean
  /** quoting a message leaves the keyboard as it is */
  quotesQuietly?: boolean
  /** closing the panel with "+" opens the keyboard */
  typesAfterPanel?: boolean
  /** own messages are shown without a name */
  hidesOwnName?: boolean
  /** text of the time above a message; by default a short one such as "昨天 08:30" */
  timeText?: (AddTime: string) => string
}

export type SendRecord = <Form>(
  text: string,
  form: Form,
  send: (form: Form) => SentReply
) => Promise<MessageSendReply | undefined>
