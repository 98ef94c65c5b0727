import { ref, shallowReactive } from 'vue'
import type { ChatMessage, MessageBody, MessagePage, MessageRange, MessageSendReply } from '../../api/talk/message'
import type { PickedFile, PickedVideo } from '../../platform/files'
import { offline, TransportError } from '../../platform/network'
import { retrying } from '../../platform/retry'
import { findStored } from './conversation'

/**
 * One's own messages that are still on their way, from the tap on until the conversation has them. When a reply is
 * lost nobody knows whether the service has the message: it is looked for there before it goes out once more.
 */
export interface OwnMessage {
  readonly id: number
  /** the row, as long as the service has given it no key */
  readonly message: ChatMessage
  readonly file?: PickedFile | PickedVideo
  /** waiting: it has not left the phone, and goes out by itself when the line is back */
  state: 'sending' | 'waiting' | 'failed' | 'refused'
  /** It has gone out, and may have arrived. */
  isUnsure: boolean
  /** The newest message when it went out: it can only stand after this one. */
  since: number
  /** what stands after it but is another message of this phone */
  taken: number[]
  /** how much of the file has left, from 0 to 1 */
  part: number
  /** ends the upload */
  readonly line: AbortController
}
/** What outlives a restart of the app. */
export type KeptMessage = Pick<OwnMessage, 'message' | 'isUnsure' | 'since' | 'taken'>

/** The chat that the messages belong to. */
export interface Carrier {
  keyOf: (message: ChatMessage) => number
  isOwn: (message: ChatMessage) => boolean
  load: (range: MessageRange) => Promise<MessagePage>
  /** The key of the newest message of the conversation, once it is known. */
  newest: () => Promise<number>
  send: (own: OwnMessage) => Promise<MessageSendReply>
  /** It has arrived; `isFound` when only its copy in the conversation says so. */
  deliver: (reply: MessageSendReply, isFound: boolean) => void
  /** The line has lost it, and nobody knows whether it has arrived. */
  lose: (own: OwnMessage) => void
  /** The service does not take it. True when the person has its text back. */
  refuse: (own: OwnMessage, error: unknown) => boolean
}

let count = 0

export function createOutbox(kept: KeptMessage[], keep: (messages: KeptMessage[]) => void) {
  const waiting = shallowReactive<OwnMessage[]>([])
  let carrier: Carrier
  /** Texts go out in the order in which they were written, and do not wait for a film; nor does a voice. */
  const lines: Partial<Record<MessageBody['format'], Promise<void>>> = {}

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
    lines[format] = Promise.resolve(lines[format]).then(() => attempt(own, hasWaited))
  }
  const sendWaiting = () => waiting.filter(({ state }) => state === 'waiting').forEach(send)
  const again = retrying(sendWaiting, 4000)

  /** Who has given it up, or has signed out, sends nothing more and hears nothing more. */
  const isWanted = (own: OwnMessage) => waiting.includes(own)

  async function attempt(own: OwnMessage, hasWaited: boolean): Promise<void> {
    if (!isWanted(own)) return
    let hasLeft = false
    try {
      // The line may only seem to be back. A reading that it loses leaves no doubt behind.
      if (hasWaited) await carrier.load({})
      const found = own.isUnsure ? await find(own) : undefined
      if (found) return finish(own, found, true)
      own.isUnsure = false
      own.since = await carrier.newest()
      if (!isWanted(own)) return
      hasLeft = own.isUnsure = true
      save()
      finish(own, await carrier.send(own))
    } catch (error) {
      if (!isWanted(own)) return console.error('message', error)
      const isLost = error instanceof TransportError
      if (hasLeft) own.isUnsure = isLost && error.mayHaveArrived
      const found = hasLeft && own.isUnsure ? await find(own).catch(() => undefined) : undefined
      if (found) return finish(own, found, true)
      const hasStayed = isLost && !own.isUnsure && (!hasLeft || error.errMsg === offline)
      own.state = hasStayed ? 'waiting' : isLost ? 'failed' : 'refused'
      if (hasStayed) again.later()
      else if (isLost) carrier.lose(own)
      else if (carrier.refuse(own, error)) remove(own)
      save()
    }
  }

  /** Whether the stored message is what this one has become. */
  function isStoredAs({ message, since, taken }: OwnMessage, each: ChatMessage): boolean {
    const { format, body } = message.MessageBody
    const key = carrier.keyOf(each)
    if (key <= since || taken.includes(key) || each.MessageBody?.type !== 'user' || each.MessageBody.format !== format)
      return false
    if (!carrier.isOwn(each) || (each.MemberID && Number(each.MemberID) !== Number(message.MemberID))) return false
    if (format === 'text') return String(each.MessageContent).trim() === String(body).trim()
    return !each.ResourceDuration || Number(each.ResourceDuration) === Number(message.ResourceDuration)
  }
  const storedAs = (own: OwnMessage, stored: ChatMessage[]) => stored.find(each => isStoredAs(own, each))
  const find = (own: OwnMessage) => findStored(carrier.load, carrier.keyOf, own.since, each => isStoredAs(own, each))

  function remove(own: OwnMessage): void {
    if (isWanted(own)) waiting.splice(waiting.indexOf(own), 1)
  }

  function finish(own: OwnMessage, reply: MessageSendReply, isFound = false): void {
    if (!isWanted(own)) return
    remove(own)
    again.reset()
    for (const other of waiting) other.taken = [...other.taken, carrier.keyOf(reply)]
    save()
    carrier.deliver(reply, isFound)
  }

  return {
    waiting,
    /** What stands in the box: it waits for him when he looks at another chat. */
    draft: ref(''),
    add,
    send,
    sendWaiting,
    /** Until no text is on its way: each has arrived or failed. */
    untilTextsSent() {
      sendWaiting()
      return Promise.resolve(lines.text)
    },
    /** The screen that shows the conversation now. */
    serve(by: Carrier) {
      carrier = by
    },
    /** Those that the conversation does not show yet. */
    missingIn: (messages: ChatMessage[]) => waiting.filter(own => !own.isUnsure || !storedAs(own, messages)),
    /** The conversation has grown: what was taken for lost may be in it. */
    look(messages: ChatMessage[]): void {
      for (const own of waiting.filter(({ state, isUnsure }) => state === 'failed' && isUnsure)) {
        const found = storedAs(own, messages)
        if (found) finish(own, found, true)
      }
    },
    /** The person no longer wants it sent. */
    giveUp(own: OwnMessage): void {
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
