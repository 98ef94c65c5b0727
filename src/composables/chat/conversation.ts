import { shallowReactive } from 'vue'
import type { ChatMessage, MessagePage, MessageRange } from '../../api/chat/message'
import { quietly } from '../../request'
import { parseDateTime } from '../../utils/dates'

/** The field that contains a message's key. */
export type KeyName = 'ConsultMessageID' | 'ChatGroupMessageID'

/** About as many messages as fit on the screen. */
const messagesPerScreen = 10

/** Searches the messages that the service has stored after the key `since`, page by page. */
export async function findStored(
  load: (range: MessageRange) => Promise<MessagePage>,
  keyOf: (message: ChatMessage) => number,
  since: number,
  fits: (message: ChatMessage) => boolean
): Promise<ChatMessage | undefined> {
  for (let after = since; ;) {
    const { List, HasNextPage } = await load(after ? { AfterMessageID: after } : {})
    const list = List?.filter(Boolean) ?? []
    const found = list.find(message => keyOf(message) > since && fits(message))
    const last = list.length ? keyOf(list.at(-1)!) : 0
    if (found || !(last > after) || HasNextPage === 0) return found
    after = last
  }
}

/**
 * The messages of one conversation, without any user interface. They are sorted by key, in whatever order they arrive.
 * Entries without a key, such as tips, stay where they were added.
 */
export function createConversation(keyName: KeyName, load: (range: MessageRange) => Promise<MessagePage>) {
  const keyOf = (message?: ChatMessage) => Number(message?.[keyName]) || 0
  const conversation = shallowReactive({
    messages: [] as ChatMessage[],
    /** the newest message is loaded, so incoming messages can be appended */
    haveNewest: false,
    haveOldest: false,
    /** the page that is being loaded */
    fetching: '' as '' | 'newest' | 'older' | 'newer',
    firstUnread: 0,
    unreadCount: 0,
    /** at most this many newer messages are below the visible ones */
    newerBelow: 0
  })
  /** Counts the restarts: a page that was requested before the last restart is dropped. */
  let generation = 0
  /** Messages received before the newest page was loaded: that page may not contain them. */
  let early: ChatMessage[] = []

  /** No message up to this key is missing. Own messages do not raise it: others may have written just before. */
  let completeTo = 0

  const keys = () => conversation.messages.map(keyOf).filter(Boolean)
  const firstKey = () => keys()[0] ?? 0
  const lastKey = () => keys().at(-1) ?? 0

  /** Adds messages in order. A newer copy replaces an existing message, but keeps the fields that the screen has added. */
  function merge(added: ChatMessage[]): void {
    const messages = [...conversation.messages]
    const listedKeys = new Set(keys())
    for (const each of added) {
      // Some messages have their text only in the body. Without this, a recalled message would keep its old text.
      const message = { MessageContent: each.MessageBody?.body, ...each }
      const key = keyOf(message)
      if (key && listedKeys.has(key)) {
        const same = messages.findIndex(each => keyOf(each) === key)
        messages[same] = { ...messages[same]!, ...message }
        continue
      }
      listedKeys.add(key)
      const next = key ? messages.findIndex(each => keyOf(each) > key) : -1
      messages.splice(next < 0 ? messages.length : next, 0, message)
    }
    conversation.messages = messages
  }

  async function fetch(
    side: 'newest' | 'older' | 'newer',
    range: MessageRange,
    apply: (page: MessagePage, list: ChatMessage[]) => void
  ): Promise<boolean> {
    if (side !== 'newest' && conversation.fetching) return false
    const current = side === 'newest' ? ++generation : generation
    conversation.fetching = side
    try {
      const page = await load(range)
      if (current !== generation) return false
      apply(page, page.List?.filter(Boolean) ?? [])
      return true
    } finally {
      if (current === generation) {
        conversation.fetching = ''
        for (const go of waiting.splice(0)) go()
      }
    }
  }
  const waiting: (() => void)[] = []
  /** Resolves when no page is being loaded. */
  async function untilFree(): Promise<void> {
    while (conversation.fetching)
      await new Promise<void>(resolve => {
        waiting.push(resolve)
      })
  }

  /** True for a recall with the key of the recalled message: it changes that message, but is not added to the list. */
  const isOnlyRecall = (message: ChatMessage) => message.MessageBody?.messageList?.map(Number).includes(keyOf(message))

  /** Appends the `early` messages that the loaded pages do not contain. */
  function appendEarly(): void {
    const listedKeys = new Set(keys())
    merge(early.filter(message => !listedKeys.has(keyOf(message)) && !isOnlyRecall(message)))
    for (const message of early) if (message.MessageBody?.action === 'revoke') revoke(message)
    early = []
  }

  /**
   * Replaces the list by the newest messages, by those after a key, or by those from the first unread one (`IsViewMore`).
   * The old list stays until the reply arrives.
   */
  function restart(range: MessageRange = {}): Promise<boolean> {
    early = []
    return fetch('newest', range, (page, list) => {
      conversation.messages = []
      merge(list)
      completeTo = lastKey()
      conversation.haveOldest = false
      conversation.haveNewest = !range.AfterMessageID || page.HasNextPage === 0
      if (conversation.haveNewest) appendEarly()
      early = []
      if (range.AfterMessageID && !range.IsViewMore) return
      conversation.firstUnread = page.ViewFirstMessageID || 0
      conversation.unreadCount = page.UnreadCount || 0
    })
  }

  const loadOlder = () =>
    fetch('older', { BeforeMessageID: firstKey() }, (_page, list) => {
      conversation.haveOldest = !list.length
      merge(list)
    })

  /** Loads the page after `AfterMessageID`. Returns the last key of that page, or 0 if there are no more pages. */
  async function loadNewer(AfterMessageID = lastKey()): Promise<number> {
    const listed = conversation.messages.filter(message => keyOf(message) > AfterMessageID)
    let readTo = 0
    await fetch('newer', AfterMessageID ? { AfterMessageID } : {}, (page, list) => {
      const isEnd = !list.length || page.HasNextPage === 0
      if (list.length) dropMissing(listed.map(keyOf), list, isEnd)
      // Messages that have changed here since the request are newer than the page.
      const changed = new Set(listed.filter(message => !conversation.messages.includes(message)).map(keyOf))
      merge(list.filter(message => !changed.has(keyOf(message))))
      for (const message of list) if (message.MessageBody?.action === 'revoke') revoke(message)
      completeTo = Math.max(completeTo, keyOf(list.at(-1)))
      if (isEnd) {
        conversation.haveNewest = true
        appendEarly()
      } else readTo = keyOf(list.at(-1))
    })
    return readTo
  }

  /**
   * After a connection loss: loads the missed messages, and loads the visible ones again because they may have been
   * recalled.
   */
  async function catchUp(): Promise<void> {
    // A page that is already being loaded may not contain them.
    await untilFree()
    let after = -1
    let next = Math.min(
      completeTo,
      Math.max(1, (keys().at(-messagesPerScreen - conversation.newerBelow) ?? firstKey()) - 1)
    )
    while (next > after) {
      if (!conversation.haveNewest) return
      after = next
      next = await quietly(() => loadNewer(after))
      await untilFree()
    }
  }

  /** Adds one message. `isGapless`: no earlier message can be missing. */
  function put(message: ChatMessage, isGapless = true): void {
    if (conversation.haveNewest) {
      if (!isOnlyRecall(message)) merge([message])
      if (isGapless) completeTo = Math.max(completeTo, keyOf(message))
    }
    if (keyOf(message) && (!conversation.haveNewest || conversation.fetching === 'newest')) early.push(message)
    if (message.MessageBody?.action === 'revoke') revoke(message)
  }

  const revise = (
    matches: (message: ChatMessage) => boolean,
    change: (message: ChatMessage) => Partial<ChatMessage>
  ) => {
    conversation.messages = conversation.messages.map(message =>
      matches(message) ? { ...message, ...change(message) } : message
    )
  }
  /** Replaces the recalled messages by the notice about the recall. */
  function revoke({ MessageBody, AddTime }: ChatMessage): void {
    const all = (MessageBody.messageList ?? []).map(Number)
    revise(
      message => all.includes(keyOf(message)),
      () => ({ MessageBody, MessageContent: MessageBody.body, AddTime, MessageActionID: 2 })
    )
  }

  const remove = (removed: (message: ChatMessage) => boolean) => {
    conversation.messages = conversation.messages.filter(message => !removed(message))
  }
  const change = (key: number, changes: Partial<ChatMessage>) =>
    revise(
      message => keyOf(message) === key,
      () => changes
    )

  /** Removes those of the `listed` messages that are missing in the service's `page`. */
  function dropMissing(listed: number[], page: ChatMessage[], isEnd: boolean): void {
    const now = new Set(page.map(keyOf))
    const end = isEnd ? Infinity : Math.max(...now)
    remove(message => listed.includes(keyOf(message)) && keyOf(message) <= end && !now.has(keyOf(message)))
  }

  /** Loads these messages again, and removes those that the service no longer has. */
  async function refresh(touched: number[]): Promise<void> {
    const current = generation
    for (let listed = keys().filter(key => touched.includes(key)); listed.length;) {
      const { List, HasNextPage } = await load({ AfterMessageID: listed[0]! - 1, IsViewMore: 1 })
      if (current !== generation) return
      const now = List?.filter(Boolean) ?? []
      const isEnd = !now.length || !HasNextPage
      dropMissing(listed, now, isEnd)
      merge(now.filter(message => listed.includes(keyOf(message))))
      listed = isEnd ? [] : listed.slice(1).filter(key => key > keyOf(now.at(-1)))
    }
  }

  return Object.assign(conversation, {
    keyOf,
    firstKey,
    lastKey,
    untilFree,
    restart,
    loadOlder,
    loadNewer,
    catchUp,
    put,
    remove,
    change,
    revise,
    revoke,
    refresh
  })
}
export type Conversation = ReturnType<typeof createConversation>

/** Parsed times: every change of a long conversation needs all of them. */
const times = new WeakMap<ChatMessage, number>()
function timeOf(message: ChatMessage): number {
  const time = times.get(message) ?? parseDateTime(message.AddTime ?? '').getTime()
  times.set(message, time)
  return time
}

/** True for the first two messages, and for each that comes more than two minutes after the previous one. */
export function hasTimeAbove(messages: ChatMessage[], index: number): boolean {
  const { AddTime, MessageActionID } = messages[index]!
  if (!AddTime || Number(MessageActionID) === 8) return false
  if (index < 2) return true
  const before = messages[index - 1]!
  return Boolean(before.AddTime) && Math.abs(timeOf(messages[index]!) - timeOf(before)) > 120000
}
