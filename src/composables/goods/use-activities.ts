import { ref } from 'vue'
import { getMallFunctionList } from '../../api/member/config'
import type { ActivityEntry } from '../../api/goods/promotion'
import { getStorage, setStorage } from '../../platform/storage'
import { RefusedError } from '../../request'
import { setState, state } from '../../store'
import { getTopicActivityFun } from '../../utils/goods/campaigns'
import { newestOnly } from '../newest-only'

/** The running campaigns. Until they are loaded, the list of the last time is shown; without one it is undefined. */
export function useActivities() {
  const activityList = ref(getStorage<ActivityEntry[]>('currentActivityList'))
  const loadSwitches = () => (state.IsEnableScoreMall ? undefined : getMallFunctionList().catch(() => undefined))
  /** If the service refuses, the old list stays. */
  const loadTopics = () =>
    getTopicActivityFun().catch((error: unknown) => {
      if (error instanceof RefusedError) return activityList.value ?? []
      throw error
    })
  const getActivity = newestOnly(
    () => Promise.all([loadTopics(), loadSwitches()]),
    ([list, mall]) => {
      if (mall) setState('IsEnableScoreMall', mall.Data?.IsEnableScoreMall ?? 0)
      activityList.value = list
      setStorage('currentActivityList', list)
    }
  )
  return { activityList, getActivity }
}
