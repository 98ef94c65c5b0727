import { onScopeDispose, ref, watch, type Ref } from 'vue'
import { getConsultDetail, getConsultQueue, type ConsultQueue } from '../../../api/talk/consult'
import type { ChatMessage } from '../../../api/talk/message'
import { onHide } from '../../../platform/page-life'
import { getStorage } from '../../../platform/storage'
import { state } from '../../../store'
import { ageQueue, renewTimes } from '../../../utils/talk/consult-queue'
import { isAccount } from '../../../utils/talk/im-receiver'
import { newestOnly } from '../../../composables/reading'

const emptyQueue = (): ConsultQueue => ({ Wait: [], Timeout: [], LimitedReply: [], Replied: [] })
const interval = 10000

/** The accounts of the farmers whose consultations this teacher has seen. */
const farmers = new Map<string, string>()
/** A question is believed when it comes from the farmer whose consultation it is. */
async function believes(sender: string, { CategoryID, ConsultMemberID, MemberID }: ChatMessage): Promise<boolean> {
  const place = { CategoryID: CategoryID ?? 0, ConsultMemberID: ConsultMemberID ?? MemberID }
  const key = `${state.MemberID} ${place.CategoryID} ${place.ConsultMemberID}`
  const account = farmers.get(key) ?? (await getConsultDetail(place)).Data?.ConsultMemberImUser
  if (account) farmers.set(key, account)
  return isAccount(sender, account)
}

/** The farmers who wait for this teacher, by how urgently. It ages while it is looked at. */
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
    // In the order of the service; those that it does not name follow, empty.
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

  return { serviceListData, replyMinutes, isQueueLoaded, loadQueue, updateTimeoutData, watchDataUpdateFun, believes }
}
