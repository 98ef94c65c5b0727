import { computed, ref, watch } from 'vue'
import type { ChatMessage } from '../../api/talk/message'
import { TransportError } from '../../platform/network'
import { onFresh, thisPage } from '../../platform/page-life'
import { quietly } from '../../request'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { connectionCount } from '../../utils/talk/xmpp'
import { newestOnly } from '../reading'
import type { ChatSide } from './chat-side'
import type { Conversation } from './conversation'

/** What a link to a message that a search has found says. */
export interface SearchHit {
  AfterMessageID?: number | string
  isSearchRecord?: number | string
}

/** The messages on the screen: which of them are there, which are read, and which is in view. */
export function useMessageList(
  side: ChatSide,
  conversation: Conversation,
  { AfterMessageID = 0, isSearchRecord: searches = 0 }: SearchHit,
  /** he marks messages, and none may move from under his finger */
  isMarking: () => boolean
) {
  const { keyOf } = conversation
  /** 1: the list stands around a message that a search has found. */
  const isSearchRecord = ref(Number(searches) ? 1 : 0)
  const foundKey = isSearchRecord.value ? Number(AfterMessageID) + 1 : 0
  const isLoadOk = ref(false)

  /** Which row is to be brought into view; the list resets it. */
  const curScrollID = ref<number | 'end'>()
  const goTargetFun = (key: number | 'end' = 'end') => {
    curScrollID.value = key
  }

  /** Up to here the service knows that he has read. */
  let markedTo = 0
  function readMessage(): void {
    const key = conversation.lastKey()
    if (isSearchRecord.value || !key) return
    markedTo = key
    void side.markRead?.(key)
  }
  const page = thisPage()
  /** What came in while he looked on is marked as he leaves: at once, before the list that he comes to is read. */
  function markHeard(): void {
    const hasHeard = conversation.messages.some(message => keyOf(message) > markedTo && !side.isOwn(message))
    if (!page.isOnTop && hasHeard && state.MemberID) readMessage()
  }
  watch(() => page.isOnTop, markHeard, { flush: 'sync' })

  /** Over which messaging connection everything has been heard. */
  let heardOver = -1

  /** The newest messages, or those around the one that was found. */
  async function getRecordInfo(): Promise<void> {
    const connection = connectionCount
    // A screen that was hidden has heard nothing.
    heardOver = -1
    const isAtHit = isSearchRecord.value > 0 && foundKey > 0
    try {
      if (!(await conversation.restart(isAtHit ? { AfterMessageID: Number(AfterMessageID) } : {}))) return
    } catch (error) {
      // The list that is there lives on, and grows when the line is back.
      if (error instanceof TransportError) void quietly(hearMissed)
      throw error
    }
    if (!isAtHit) isSearchRecord.value = 0
    heardOver = connection
    upMoreShow.value = conversation.unreadCount > 10
    isLoadOk.value = true
    readMessage()
    goTargetFun(isSearchRecord.value ? foundKey : 'end')
  }

  const loadOlder = newestOnly(conversation.loadOlder, () => {
    if (conversation.haveOldest && side.saysNoMore) Toast('暂无更多消息')
  })
  async function scrolltoupperFun(): Promise<void> {
    if (!conversation.fetching && !conversation.haveOldest && conversation.firstKey()) await loadOlder()
  }

  const loadNewer = newestOnly(
    () => conversation.loadNewer(),
    () => {
      if (!conversation.haveNewest) return
      isSearchRecord.value = 0
      // What was said while the last page was on its way is not in it.
      void quietly(hearMissed)
    }
  )
  /** Only a list that does not reach to the newest message grows downwards. */
  async function scrolltolowerFun(): Promise<void> {
    if (isSearchRecord.value && !conversation.fetching) await loadNewer()
  }

  /** From a search hit back to the present. */
  async function addScrollTop(): Promise<void> {
    if (!isSearchRecord.value) return goTargetFun()
    isSearchRecord.value = 0
    try {
      await getRecordInfo()
    } catch (error) {
      isSearchRecord.value = 1
      throw error
    }
  }

  /** What was written while nothing could be heard. Who reads older messages stays with them. */
  const hearMissed = newestOnly(async () => {
    if (isSearchRecord.value) return
    const connection = connectionCount
    heardOver = -1
    await conversation.catchUp()
    heardOver = connection
  }, readMessage)

  /** After a lost line. */
  function catchUp(): void {
    if (side.loadDetail) void quietly(side.loadDetail)
    void quietly(hearMissed)
  }
  onFresh(catchUp)

  /** One message, one's own or the other side's. A new one comes into view; a recall changes what is there. */
  function updataSelfInfo(record: ChatMessage): void {
    const isNew = keyOf(record) > conversation.lastKey()
    conversation.put(record, heardOver === connectionCount && !side.isOwn(record))
    if (isNew && !isMarking()) goTargetFun()
  }

  // The bar that leads to the first unread message.
  const upMoreShow = ref(false)
  async function anchor(): Promise<void> {
    const { firstUnread } = conversation
    if (!conversation.messages.some(message => keyOf(message) === firstUnread)) {
      await conversation.restart({ AfterMessageID: firstUnread - 1, IsViewMore: 1 })
      if (!conversation.haveNewest) isSearchRecord.value = 1
    }
    upMoreShow.value = false
    goTargetFun(firstUnread)
  }

  return {
    isSearchRecord,
    foundKey,
    isLoadOk,
    curScrollID,
    getRecordInfo,
    scrolltoupperFun,
    scrolltolowerFun,
    goTargetFun,
    addScrollTop,
    catchUp,
    updataSelfInfo,
    upMoreShow,
    anchor,
    unreadText: computed(() => (conversation.unreadCount > 99 ? '99+' : String(conversation.unreadCount)))
  }
}
