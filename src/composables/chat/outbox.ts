import { ref, shallowReactive } from 'vue'
import type { ChatMessage, MessageBody, MessagePage, MessageRange, MessageSendReply } from '../../api/chat/message'
import type { PickedFile, PickedVideo } from '../../platform/files'
import { offline, TransportError } from '../../platform/network'
import { retrying } from '../../platform/retry'
import { findStored } from './conversation'

/**
 * A message that the member is sending. It stays in the outbox until the conversation contains it. After a lost reply, the
 * outbox looks for it in the stored messages before it sends it again.
 */
export interface OwnMessage {
  readonly id: number
  /** shown in the list until the service has stored the message */
  readonly message: ChatMessage
  readonly file?: PickedFile | PickedVideo
  /** waiting: not sent for lack of network; sent automatically when it returns */
  state: 'sending' | 'waiting' | 'failed' | 'refused'
  /** sent, but without a reply: it may have arrived */
  isUnsure: boolean
  /** key of the newest message at the time of sending; the stored copy has a higher one */
  since: number
  /** higher keys that belong to other messages from this phone */
  taken: number[]
  /** uploaded share of the file, from 0 to 1 */
  part: number
  /** cancels the upload */
  readonly line: AbortController
}
/** The fields that are stored, so that a text survives a restart of the app. */
export type KeptMessage = Pick<OwnMessage, 'message' | 'isUnsure' | 'since' | 'taken'>

/** The chat that sends the messages of an outbox. */
export interface SendingChat {
  keyOf: (message: ChatMessage) => number
  isOwn: (message: ChatMessage) => boolean
  load: (range: MessageRange) => Promise<MessagePage>
  /** loads the newest messages if necessary, and returns the last key */
  newest: () => Promise<number>
  send: (own: OwnMessage) => Promise<MessageSendReply>
  /** called when a message has arrived; `isFound`: the reply was lost, but the stored messages contain it */
  onArrived: (reply: MessageSendReply, isFound: boolean) => void
  /** called after a network error, unless the message is sent again automatically */
  onLost: (own: OwnMessage) => void
  /** called when the service refuses a message; returns true if its text is back in the input box */
  onRefused: (own: OwnMessage, error: unknown) => boolean
}

let count = 0

export function createOutbox(kept: KeptMessage[], keep: (messages: KeptMessage[]) => void) {
  const waiting = shallowReactive<OwnMessage[]>([])
  let chat: SendingChat
  /** One queue for each format: texts are sent in their order, but do not wait for the upload of a video. */
  const queues: Partial<Record<MessageBody['format'], Promise<void>>> = {}

  const make = (message: ChatMessage, more: Partial<OwnMessage>): OwnMessage =>
    shallowReactive({
      id: ++count,
      message,
      state: 'sending',
      isUnsure: false,
      since: 0,
      taken: [],
      part: 0,
      line: new AbortController(),
      ...more
    })
  const save = () =>
    keep(
      waiting
        .filter(({ file }) => !file)
        .map(({ message, isUnsure, since, taken }) => ({ message, isUnsure, since, taken }))
    )

  waiting.push(...kept.map(({ message, ...more }) => make(message, { ...more, state: 'failed' })))

  function add(message: ChatMessage, file?: PickedFile): void {
    const own = make(message, { file })
    sendWaiting()
    waiting.push(own)
    save()
    send(own)
  }

  function send(own: OwnMessage): void {
    const hasWaited = own.state === 'waiting'
    own.state = 'sending'
    own.part = 0
    const { format } = own.message.MessageBody
    queues[format] = Promise.resolve(queues[format]).then(() => attempt(own, hasWaited))
  }
  const sendWaiting = () => waiting.filter(({ state }) => state === 'waiting').forEach(send)
  const again = retrying(sendWaiting, 4000)

  /** False if the user has deleted the message or signed out. */
  const isWanted = (own: OwnMessage) => waiting.includes(own)

  async function attempt(own: OwnMessage, hasWaited: boolean): Promise<void> {
    if (!isWanted(own)) return
    let isSent = false
    try {
      // Test the network with a harmless request first: if the message got lost, its result would be unknown.
      if (hasWaited) await chat.load({})
      const found = own.isUnsure ? await find(own) : undefined
      if (found) return finish(own, found, true)
      own.isUnsure = false
      own.since = await chat.newest()
      if (!isWanted(own)) return
      isSent = own.isUnsure = true
      save()
      finish(own, await chat.send(own))
    } catch (error) {
      if (!isWanted(own)) return console.error('message', error)
      const isLost = error instanceof TransportError
      if (isSent) own.isUnsure = isLost && error.mayHaveArrived
      const found = isSent && own.isUnsure ? await find(own).catch(() => undefined) : undefined
      if (found) return finish(own, found, true)
      const isUnsent = isLost && !own.isUnsure && (!isSent || error.errMsg === offline)
      own.state = isUnsent ? 'waiting' : isLost ? 'failed' : 'refused'
      if (isUnsent) again.later()
      else if (isLost) chat.onLost(own)
      else if (chat.onRefused(own, error)) remove(own)
      save()
    }
  }

  /** Returns true if `each` is the stored copy of this message. */
  function isStoredAs({ message, since, taken }: OwnMessage, each: ChatMessage): boolean {
    const { format, body } = message.MessageBody
    const key = chat.keyOf(each)
    if (key <= since || taken.includes(key) || each.MessageBody?.type !== 'user' || each.MessageBody.format !== format)
      return false
    if (!chat.isOwn(each) || (each.MemberID && Number(each.MemberID) !== Number(message.MemberID))) return false
    if (format === 'text') return String(each.MessageContent).trim() === String(body).trim()
    return !each.ResourceDuration || Number(each.ResourceDuration) === Number(message.ResourceDuration)
  }
  const storedAs = (own: OwnMessage, stored: ChatMessage[]) => stored.find(each => isStoredAs(own, each))
  const find = (own: OwnMessage) => findStored(chat.load, chat.keyOf, own.since, each => isStoredAs(own, each))

  function remove(own: OwnMessage): void {
    if (isWanted(own)) waiting.splice(waiting.indexOf(own), 1)
  }

  function finish(own: OwnMessage, reply: MessageSendReply, isFound = false): void {
    if (!isWanted(own)) return
    remove(own)
    again.reset()
    for (const other of waiting) other.taken = [...other.taken, chat.keyOf(reply)]
    save()
    chat.onArrived(reply, isFound)
  }

  return {
    waiting,
    /** Text of the input box. It is kept while the user looks at another chat. */
    draft: ref(''),
    add,
    send,
    sendWaiting,
    /** Resolves when each text has arrived or failed. */
    untilTextsSent() {
      sendWaiting()
      return Promise.resolve(queues.text)
    },
    /** Sets the chat that sends the messages from now on. */
    setChat(by: SendingChat) {
      chat = by
    },
    /** Returns the messages that the conversation does not contain yet. */
    missingIn: (messages: ChatMessage[]) => waiting.filter(own => !own.isUnsure || !storedAs(own, messages)),
    /** Removes failed messages that have arrived after all. */
    removeArrived(messages: ChatMessage[]): void {
      for (const own of waiting.filter(({ state, isUnsure }) => state === 'failed' && isUnsure)) {
        const found = storedAs(own, messages)
        if (found) finish(own, found, true)
      }
    },
    /** Deletes a message, and cancels its upload. */
    discard(own: OwnMessage): void {
      remove(own)
      save()
      own.line.abort()
    },
    clear(): void {
      for (const { line } of waiting.splice(0)) line.abort()
    }
  }
}
export type Outbox = ReturnType<typeof createOutbox>
