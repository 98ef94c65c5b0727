import { shallowReactive } from 'vue'
import type { ChatMessage, MessagePage, MessageRange } from '../../api/talk/message'
import { parseDateTime } from '../../utils/dates'

/**
 * The messages of one conversation, apart from any screen. They are sorted by their keys, whatever the order in which
 * they come: from the history, from one's own sends, and from the other side. Rows without a key, such as a tip, stay
 * where they were put.
 */
export type KeyName = 'ConsultMessageID' | 'ChatGroupMessageID'

/** So many of the newest messages are in sight of who reads at the end. */
const inSight = 10

/** Looks through what the service has stored after this key. */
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

export function createConversation(keyName: KeyName, load: (range: MessageRange) => Promise<MessagePage>) {
  const keyOf = (message?: ChatMessage) => Number(message?.[keyName]) || 0
  const conversation = shallowReactive({
    messages: [] as ChatMessage[],
    /** The newest message is there: what comes in belongs to the end. */
    haveNewest: false,
    haveOldest: false,
    /** on which side a page is on its way */
    fetching: '' as '' | 'newest' | 'older' | 'newer',
    firstUnread: 0,
    unreadCount: 0,
    /** how many newer ones lie below what the person reads, or a few more */
    passed: 0
  })
  /** A page that was asked for before the list began anew is no longer wanted. */
  let generation = 0
  /** What came in while the newest page was on its way, which may not have it. */
  let early: ChatMessage[] = []

  /** Up to here nothing is missing. One's own messages say nothing of what others wrote before them. */
  let heardTo = 0

  const keys = () => conversation.messages.map(keyOf).filter(Boolean)
  const firstKey = () => keys()[0] ?? 0
  const lastKey = () => keys().at(-1) ?? 0

  /** Adds what is new at its place; what is there already gives way to its newer copy, which keeps what the screen has noted on it. */
  function merge(added: ChatMessage[]): void {
    const messages = [...conversation.messages]
    const known = new Set(keys())
    for (const each of added) {
      // Its words may stand in its body alone. Those of its older copy, which was recalled, never stay.
      const message = { MessageContent: each.MessageBody?.body, ...each }
      const key = keyOf(message)
      if (key && known.has(key)) {
        const same = messages.findIndex(each => keyOf(each) === key)
        messages[same] = { ...messages[same]!, ...message }
        continue
      }
      known.add(key)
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
  /** Until no page is on its way. */
  async function untilFree(): Promise<void> {
    while (conversation.fetching)
      await new Promise<void>(resolve => {
        waiting.push(resolve)
      })
  }

  /** What came in early belongs to the end. A page that has it knows it better. */
  function takeEarly(): void {
    const known = new Set(keys())
    merge(early.filter(message => !known.has(keyOf(message))))
    for (const message of early) if (message.MessageBody?.action === 'revoke') revoke(message)
    early = []
  }

  /**
   * Begins anew: with the newest messages, with those after a key, or from the first unread one (`IsViewMore`). The list
   * that is there lives on until the new one has come.
   */
  function restart(range: MessageRange = {}): Promise<boolean> {
    early = []
    return fetch('newest', range, (page, list) => {
      conversation.messages = []
      merge(list)
      heardTo = lastKey()
      conversation.haveOldest = false
      conversation.haveNewest = !range.AfterMessageID || page.HasNextPage === 0
      if (conversation.haveNewest) takeEarly()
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

  /** Those after the last one, further down from a search hit. Completes with the key up to which it has read, or 0 at the end. */
  async function loadNewer(AfterMessageID = lastKey()): Promise<number> {
    const listed = conversation.messages.filter(message => keyOf(message) > AfterMessageID)
    let readTo = 0
    await fetch('newer', AfterMessageID ? { AfterMessageID } : {}, (page, list) => {
      const isEnd = !list.length || page.HasNextPage === 0
      if (list.length) dropMissing(listed.map(keyOf), list, isEnd)
      // What has changed here since the page was asked for is newer than the page.
      const changed = new Set(listed.filter(message => !conversation.messages.includes(message)).map(keyOf))
      merge(list.filter(message => !changed.has(keyOf(message))))
      for (const message of list) if (message.MessageBody?.action === 'revoke') revoke(message)
      heardTo = Math.max(heardTo, keyOf(list.at(-1)))
      if (isEnd) {
        conversation.haveNewest = true
        takeEarly()
      } else readTo = keyOf(list.at(-1))
    })
    return readTo
  }

  /**
   * After a lost line: whatever was written meanwhile, and what is in sight as the service has it now, for some of it
   * may have been recalled. A page that is on its way may have left before.
   */
  async function catchUp(): Promise<void> {
    await untilFree()
    let after = -1
    let next = Math.min(heardTo, Math.max(1, (keys().at(-inSight - conversation.passed) ?? firstKey()) - 1))
    while (next > after) {
      if (!conversation.haveNewest) return
      after = next
      next = await loadNewer(after)
      await untilFree()
    }
  }

  /** One message. `isHeard`: it came over a line that has not been lost, so that nothing before it is missing. */
  function put(message: ChatMessage, isHeard = true): void {
    if (conversation.haveNewest) {
      merge([message])
      if (isHeard) heardTo = Math.max(heardTo, keyOf(message))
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
  /** The recalled messages turn into the notice that says so. */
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
  /** Notes something on one message. */
  const change = (key: number, changes: Partial<ChatMessage>) =>
    revise(
      message => keyOf(message) === key,
      () => changes
    )

  /** Takes out which of these messages the service no longer has, as far as its page reaches. */
  function dropMissing(listed: number[], page: ChatMessage[], isEnd: boolean): void {
    const now = new Set(page.map(keyOf))
    const end = isEnd ? Infinity : Math.max(...now)
    remove(message => listed.includes(keyOf(message)) && keyOf(message) <= end && !now.has(keyOf(message)))
  }

  /** Takes these messages as the service has them now, however many pages they lie apart: what it no longer has goes. */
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

/** Read once for each message: a long conversation asks for it at every change. */
const times = new WeakMap<ChatMessage, number>()
function timeOf(message: ChatMessage): number {
  const time = times.get(message) ?? parseDateTime(message.AddTime ?? '').getTime()
  times.set(message, time)
  return time
}

/** Whether the time stands above this message: above the first two, and where more than two minutes lie between. */
export function hasTimeAbove(messages: ChatMessage[], place: number): boolean {
  const { AddTime, MessageActionID } = messages[place]!
  if (!AddTime || Number(MessageActionID) === 8) return false
  if (place < 2) return true
  const before = messages[place - 1]!
  return Boolean(before.AddTime) && Math.abs(timeOf(messages[place]!) - timeOf(before)) > 120000
}
