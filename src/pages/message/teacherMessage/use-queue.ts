import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { getConsultQueue, type ConsultQueue } from '../../../api/chat/consult'
import { onHide } from '../../../platform/page-life'
import { getStorage } from '../../../platform/storage'
import { ageQueue, renewTimes } from '../../../utils/chat/consult-queue'
import { newestOnly } from '../../../composables/newest-only'

const emptyQueue = (): ConsultQueue => ({ Wait: [], Timeout: [], LimitedReply: [], Replied: [] })
const interval = 10000

/** The teacher's open consultations, grouped by urgency. Times and groups are updated while the tab is shown. */
export function useQueue(isCurrent: Ref<boolean>) {
  const serviceListData = ref<ConsultQueue>(emptyQueue())
  const replyMinutes =
    Number(getStorage<{ TeacherReplyTimeoutMinutes?: number }>('SystemConfigData')?.TeacherReplyTimeoutMinutes) || 5
  const isQueueLoaded = ref(false)
  let timer: ReturnType<typeof setInterval> | undefined

  const updateTimeoutData = () => {
    serviceListData.value = ageQueue(serviceListData.value, replyMinutes * 60000)
  }
  const loadQueue = newestOnly(getConsultQueue, ({ Data }) => {
    const groups = Array.isArray(Data) ? {} : Data
    // In the order of the reply. Groups that it lacks follow and are empty.
    serviceListData.value = { ...groups, ...emptyQueue(), ...groups }
    isQueueLoaded.value = true
  })

  function watchDataUpdateFun(): void {
    clearInterval(timer)
    if (!isCurrent.value) return
    timer = setInterval(() => {
      serviceListData.value = renewTimes(serviceListData.value)
      updateTimeoutData()
    }, interval)
  }
  watch(isCurrent, watchDataUpdateFun)
  const stop = () => clearInterval(timer)
  onHide(stop)
  onScopeDispose(stop)

  return { serviceListData, replyMinutes, isQueueLoaded, loadQueue, updateTimeoutData, watchDataUpdateFun }
}
