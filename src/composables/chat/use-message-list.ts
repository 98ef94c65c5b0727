import { computed, ref, watch } from 'vue'
import type { ChatMessage } from '../../api/chat/message'
import { TransportError } from '../../platform/network'
import { onFresh, onHide, thisPage } from '../../platform/page-life'
import { quietly } from '../../request'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { connectionCount } from '../../utils/chat/xmpp'
import { newestOnly } from '../newest-only'
import type { ChatSide } from './chat-side'
import type { Conversation } from './conversation'

/** The query of a link to a search hit. */
export interface SearchHit {
  AfterMessageID?: number | string
  isSearchRecord?: number | string
}

/** The message list of a chat screen: loads messages, marks them as read, and scrolls to them. */
export function useMessageList(
  side: ChatSide,
  conversation: Conversation,
  { AfterMessageID = 0, isSearchRecord: searches = 0 }: SearchHit,
  /** the user is selecting messages, so the list must not scroll */
  isMarking: () => boolean
) {
  const { keyOf } = conversation
  /** 1: the list shows the messages around a search hit or the first unread one, and may end before the newest. */
  const isSearchRecord = ref(Number(searches) ? 1 : 0)
  const foundKey = isSearchRecord.value ? Number(AfterMessageID) + 1 : 0
  const isLoadOk = ref(false)

  /** The message to scroll to. `ChatList` resets it. */
  const curScrollID = ref<number | 'end'>()
  const goTargetFun = (key: number | 'end' = 'end') => {
    curScrollID.value = key
  }

  /** The service has been told that the member has read up to this key. */
  let markedTo = 0
  function readMessage(): void {
    const key = conversation.lastKey()
    if (isSearchRecord.value || !key) return
    markedTo = key
    void side.markRead?.(key)
  }
  const page = thisPage()
  /** Marks received messages as read when the user leaves. */
  function markReceived(): void {
    const hasUnread = conversation.messages.some(message => keyOf(message) > markedTo && !side.isOwn(message))
    if (hasUnread && state.MemberID) readMessage()
  }
  // Runs at once, before the next screen loads its unread counts.
  watch(
    () => page.isOnTop,
    isOnTop => {
      if (!isOnTop) markReceived()
    },
    { flush: 'sync' }
  )
  // In the background, the app may be closed without notice.
  onHide(markReceived)

  /** `connectionCount` of the last complete loading; -1 if messages may be missing. */
  let gaplessConnection = -1

  /** Loads the newest messages, or those around the search hit. */
  async function getRecordInfo(): Promise<void> {
    const connection = connectionCount
    // A hidden screen receives no messages, so some may be missing.
    gaplessConnection = -1
    const isAtHit = isSearchRecord.value > 0 && foundKey > 0
    try {
      if (!(await conversation.restart(isAtHit ? { AfterMessageID: Number(AfterMessageID) } : {}))) return
    } catch (error) {
      // The old list stays, and is completed when the network returns.
      if (error instanceof TransportError) void quietly(loadMissed)
      throw error
    }
    if (!isAtHit) isSearchRecord.value = 0
    gaplessConnection = connection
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
      // Messages sent while the last page was being loaded are not in it.
      void quietly(loadMissed)
    }
  )
  async function scrolltolowerFun(): Promise<void> {
    if (isSearchRecord.value && !conversation.fetching) await loadNewer()
  }

  /** Scrolls to the newest message. If the list shows a search hit, it first loads the newest messages. */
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

  /** Loads missed messages. Does nothing while the list shows a search hit. */
  const loadMissed = newestOnly(async () => {
    if (isSearchRecord.value) return
    const connection = connectionCount
    gaplessConnection = -1
    await conversation.catchUp()
    gaplessConnection = connection
  }, readMessage)

  /** Loads everything that may have changed during a connection loss. */
  function catchUp(): void {
    if (side.loadDetail) void quietly(side.loadDetail)
    void quietly(loadMissed)
  }
  onFresh(catchUp)

  /** Adds a sent or received message, and scrolls to it if it is new. */
  function updataSelfInfo(record: ChatMessage): void {
    const isNew = keyOf(record) > conversation.lastKey()
    conversation.put(record, gaplessConnection === connectionCount && !side.isOwn(record))
    if (isNew && !isMarking()) goTargetFun()
  }

  // The bar that scrolls to the first unread message.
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
