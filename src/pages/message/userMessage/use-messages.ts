import { ref, shallowRef } from 'vue'
import { getMessageList, type ChatIndexEntry } from '../../../api/chat/message'
import { onHide, onShow, onUnload } from '../../../platform/page-life'
import { quietly } from '../../../request'
import { setState } from '../../../store'
import { newestOnly } from '../../../composables/newest-only'
import { $getNotReadCount } from '../../../utils/chat/unread'

const pollInterval = 3000

/** The list of a member's conversations, reloaded every few seconds while the tab is shown. */
export function useMessages() {
  const groupInfoList = shallowRef<ChatIndexEntry[]>([])
  /** 0: all; 1: consultations; 2: groups */
  const messageType = ref(0)
  const Keyword = ref('')
  /** True until the first list is loaded. */
  const isLoading = ref(true)
  const hasFailed = ref(false)
  /** True while a finger touches the list, which must not move under it. */
  const isHeld = ref(false)
  let poll: ReturnType<typeof setInterval> | undefined
  let runningLoads = 0

  const load = newestOnly(
    () => getMessageList({ MessageTypeID: messageType.value, Keywords: Keyword.value }),
    ({ Status, Data }) => {
      // Ignored while the tab is hidden or a finger touches the list: the next poll loads it again.
      if (Status !== 'Success' || !poll || isHeld.value) return
      const List = Data?.List ?? []
      if (JSON.stringify(List) !== JSON.stringify(groupInfoList.value)) groupInfoList.value = List
      isLoading.value = false
      setState('NotificationCount', Data?.TotalUnreadCount || 0)
    }
  )
  function getGroupList(): Promise<void> {
    runningLoads++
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
        runningLoads--
      })
  }

  function stop(): void {
    clearInterval(poll)
    poll = undefined
  }
  onShow(() => {
    void getGroupList()
    stop()
    // On a slow network, each new request would discard the reply to the previous one.
    poll = setInterval(() => {
      if (!runningLoads) void quietly(getGroupList)
    }, pollInterval)
  })
  onHide(stop)
  onUnload(stop)

  /** Loads the list after a change of its kind or search text. */
  function search(): void {
    void $getNotReadCount(messageType.value, Keyword.value)
    void getGroupList()
  }

  return { groupInfoList, messageType, Keyword, isLoading, hasFailed, isHeld, getGroupList, search }
}
