import { ref, shallowRef } from 'vue'
import { getMessageList, type ChatIndexEntry } from '../../../api/talk/message'
import { onHide, onShow, onUnload } from '../../../platform/page-life'
import { quietly } from '../../../request'
import { setState } from '../../../store'
import { newestOnly } from '../../../composables/reading'
import { $getNotReadCount } from '../../../utils/talk/unread'

const pollInterval = 3000

/** The member's messages, anew every few seconds while he looks at them. */
export function useMessages() {
  const groupInfoList = shallowRef<ChatIndexEntry[]>([])
  /** 0: all; 1: consultations; 2: groups */
  const messageType = ref(0)
  const Keyword = ref('')
  /** Nothing has come yet. */
  const isLoading = ref(true)
  const hasFailed = ref(false)
  /** A finger rests on the list, which must not move under it. */
  const isHeld = ref(false)
  let poll: ReturnType<typeof setInterval> | undefined
  let underWay = 0

  const load = newestOnly(
    () => getMessageList({ MessageTypeID: messageType.value, Keywords: Keyword.value }),
    ({ Status, Data }) => {
      // Once he has left, the badge is renewed by the screen that he sees. What is dropped here comes with the next poll.
      if (Status !== 'Success' || !poll || isHeld.value) return
      const List = Data?.List ?? []
      if (JSON.stringify(List) !== JSON.stringify(groupInfoList.value)) groupInfoList.value = List
      isLoading.value = false
      setState('NotificationCount', Data?.TotalUnreadCount || 0)
    }
  )
  function getGroupList(): Promise<void> {
    underWay++
    return load()
      .then(
        () => {
          hasFailed.value = false
        },
        error => {
          hasFailed.value = true
          throw error
        }
      )
      .finally(() => {
        underWay--
      })
  }

  function stop(): void {
    clearInterval(poll)
    poll = undefined
  }
  onShow(() => {
    void getGroupList()
    stop()
    // On a line where a reply takes longer than this, each request would make the one before it useless.
    poll = setInterval(() => {
      if (!underWay) void quietly(getGroupList)
    }, pollInterval)
  })
  onHide(stop)
  onUnload(stop)

  /** Loads the list by another kind or text. */
  function search(): void {
    void $getNotReadCount(messageType.value, Keyword.value)
    void getGroupList()
  }

  return { groupInfoList, messageType, Keyword, isLoading, hasFailed, isHeld, getGroupList, search }
}
