import { ref } from 'vue'
import type { Reply } from '../../api/action'
import {
  acceptTask,
  cancelTask,
  joinWaitingList,
  leaveWaitingList,
  type TaskRef,
  type TaskStatus
} from '../../api/farm/gather'
import { useSubmission } from '../../composables/use-submission'
import { open } from '../../platform/pages'
import { getStorage, setStorage } from '../../platform/storage'
import { setState, state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { collectorNumber, isCollectorRequired } from '../../utils/farm/gather'
import { toLoginFun } from '../../utils/member/session'

export type TaskNotice =
  | 'showSuccess'
  | 'commonFile'
  | 'showAlternate'
  | 'showEnough'
  | 'showExamine'
  | 'showApply'
  | 'showCancel'
  | 'showCancelAlternate'
  | 'rewardDescribe'

/** The notices for the service's reasons to refuse a task. */
const refusals: Record<string, TaskNotice | undefined> = {
  MustCollectorCanReceiveTask_Is_Open: 'showApply',
  CollectorApplyStatus_Is_NotPass: 'showExamine',
  TaskRealCollector_Is_Full: 'showEnough'
}

const ways = {
  receiveOrder: { send: acceptTask, status: 'InProgress', notice: 'showSuccess' },
  alternateOrder: { send: joinWaitingList, status: 'Waitlisted', notice: 'showAlternate' }
} as const
type Way = keyof typeof ways

/** The functions of the task list that the screen with the photo requirements calls. */
export type TaskTaker = Record<Way, (task: TaskRef) => unknown>

type ShownTask = TaskRef & { StatusType?: TaskStatus }

/**
 * Accepts and cancels tasks and places on their waiting lists. `TaskPopup` shows the result, and `reload` loads the tasks
 * again. With `asksReading` the user must read the photo requirements before each task.
 */
export function useTaskActions(reload: () => unknown, { asksReading = false } = {}) {
  const modelType = ref<TaskNotice>()
  const commonReason = ref('')
  const { submit } = useSubmission({ repeats: true })

  /** the task that the popup is about */
  let chosen: ShownTask = { CollectTaskID: 0 }
  function showModel(kind: TaskNotice, task = chosen): void {
    chosen = task
    modelType.value = kind
  }
  function closeMaskFun(): void {
    modelType.value = undefined
    void reload()
  }

  async function accept(way: Way, task: ShownTask): Promise<void> {
    if (!state.MemberID) return toLoginFun()
    const { CollectTaskID } = task
    if (isCollectorRequired() && !collectorNumber()) return showModel('showApply')
    if (asksReading && getStorage('isRead') !== true)
      return void open('/page-gather/takephoto-ask/takephoto-ask', {
        fromPage: 'gather-list',
        state: way,
        CollectTaskID
      })
    const { send, status, notice } = ways[way]
    const refused = ({ Reason, ErrMsg }: Reply) => {
      if (asksReading) setStorage('isRead', false)
      commonReason.value = ErrMsg
      showModel(refusals[Reason] ?? 'commonFile')
    }
    const reply = await submit('提交中', { way, CollectTaskID }, () => send({ CollectTaskID }), { refused })
    if (!reply) return void reload()
    if (asksReading) setStorage('isRead', false)
    if (reply.Data.CollectorID) setState('CollectorRolePrivilege.CollectorID', reply.Data.CollectorID)
    task.StatusType = status
    showModel(notice)
    void reload()
  }

  /** Cancels the task or the place on its waiting list, after the user has confirmed. */
  async function cancelChosen(): Promise<void> {
    const isWaiting = modelType.value === 'showCancelAlternate'
    const task = chosen
    modelType.value = undefined
    const { CollectTaskID } = task
    const cancel = () => (isWaiting ? leaveWaitingList : cancelTask)({ CollectTaskID })
    const sent = await submit('取消中...', { isWaiting, CollectTaskID }, cancel)
    if (sent) {
      task.StatusType = isWaiting ? 'Full' : 'Cancelled'
      Toast('取消成功', 0, 1000)
    }
    void reload()
  }

  return {
    modelType,
    commonReason,
    showModel,
    closeMaskFun,
    cancelChosen,
    receiveOrder: (task: ShownTask) => accept('receiveOrder', task),
    alternateOrder: (task: ShownTask) => accept('alternateOrder', task)
  }
}
export type TaskActions = ReturnType<typeof useTaskActions>
