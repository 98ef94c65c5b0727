import { ref, watch } from 'vue'
import { getTeacherGroupStat, type ServedChatGroup } from '../../api/chat/joined-groups'
import { getTeacherConsults, getTeacherConsultStat, type ConsultListItem } from '../../api/chat/consult'
import { onHide, onShow, thisPage } from '../../platform/page-life'
import { quietly } from '../../request'
import { newestOnly } from '../../composables/newest-only'

interface Figures<Row> {
  numbers: number[]
  /** null until they are loaded */
  rows: Row[] | null
}

/** A teacher's groups and open consultations. The latter are reloaded every minute while the tab is shown. */
export function useTeacherDesk() {
  const consults = ref<Figures<ConsultListItem>>({ numbers: [0, 0, 0], rows: null })
  const groups = ref<Figures<ServedChatGroup>>({ numbers: [0, 0, 0], rows: null })

  const loadNumbers = newestOnly(getTeacherConsultStat, ({ Data }) => {
    consults.value = {
      ...consults.value,
      numbers: [Data?.WaitCount ?? 0, Data?.ConsultCount ?? 0, Data?.TimeOutCount ?? 0]
    }
  })
  const loadConsults = newestOnly(
    () => getTeacherConsults({ PageID: 1, PageSize: 10, Status: 'notend' }),
    ({ Data }) => {
      consults.value = { ...consults.value, rows: (Data ?? []).slice(0, 3) }
    }
  )
  const loadGroups = newestOnly(getTeacherGroupStat, ({ Data }) => {
    groups.value = {
      numbers: [Data?.GroupCount ?? 0, Data?.UnreadGroupCount ?? 0, Data?.UnreadMessageCount ?? 0],
      rows: (Data?.GroupList ?? []).slice(0, 3)
    }
  })
  const refresh = () => Promise.all([loadNumbers(), loadConsults()])

  const isShown = ref(thisPage().shown)
  onShow(() => {
    isShown.value = true
  })
  onHide(() => {
    isShown.value = false
  })
  watch(
    isShown,
    (isWatching, _before, onCleanup) => {
      if (!isWatching) return
      void refresh()
      void loadGroups()
      const timer = setInterval(() => void quietly(refresh), 60000)
      onCleanup(() => clearInterval(timer))
    },
    { immediate: true }
  )

  return { consults, groups }
}
