import type { Reply } from '../../api/action'
import type { ChatMessage, MessagePage, MessageRange, MessageSendReply } from '../../api/talk/message'
import type { PickedFile, PickedVideo } from '../../platform/files'
import type { UploadWatch } from '../../platform/upload'
import type { KeyName } from './conversation'

/** What the service says to a message that was sent. */
export type SentReply = Promise<Reply<MessageSendReply>>

/** What one kind of chat does in its own way: consultation, group, customer service. */
export interface ChatSide {
  keyName: KeyName
  /** tells this conversation from all others of the member */
  place: string
  /** Whom he writes to, where that is not one person. */
  name?: () => string | undefined
  load: (range: MessageRange) => Promise<MessagePage>
  /** What else may have changed while the line was down. */
  loadDetail?: () => Promise<unknown>
  /** Tells the service how far the member has read. */
  markRead?: (key: number) => unknown
  isOwn: (message: ChatMessage) => boolean
  /** Why nothing can be sent now; the empty text when it can. */
  refusal?: () => string
  /** He has tried all the same: finds out whether that still holds. */
  askAgain?: () => void
  /** Why nothing can be typed now, and what the closed box says. Pictures, voices and cards still go. */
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
  /** Hands what was stored to the other side, and lists it. What was stored some time ago has its own `AddTime`. */
  toSendFun: (reply: MessageSendReply, AddTime?: string) => unknown

  revoke: (key: number) => SentReply
  /** What a listed voice says. */
  recognize: (key: number) => Promise<string>
  /** For the words of a voice that is still being recorded. */
  voicesOf: 'consult' | 'chatgroup'
  /** A voice of the other side is listened to for the first time. */
  hear?: (message: ChatMessage) => unknown
  /** typeIDs of long-press tools that this chat does not have */
  withoutTools?: number[]
  removeMessages?: (keys: number[]) => unknown
  openCard?: (message: ChatMessage) => unknown
  /** a long press on the sender's picture */
  holdAvatar?: (message: ChatMessage) => unknown
  /** ms between the release of the talk button and the end of the recording */
  releaseDelay: number
  /** the toast for a history without older messages */
  saysNoMore?: boolean
  /** quoting a message leaves the keyboard as it is */
  quotesQuietly?: boolean
  /** closing the panel with "+" opens the keyboard */
  typesAfterPanel?: boolean
  /** own messages stand without a name */
  hidesOwnName?: boolean
  /** what stands above messages that lie apart; otherwise a short text such as "昨天 08:30" */
  timeText?: (AddTime: string) => string
}

export type SendRecord = <Form>(
  text: string,
  form: Form,
  send: (form: Form) => SentReply
) => Promise<MessageSendReply | undefined>
