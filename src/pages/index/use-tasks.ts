import { computed, ref } from 'vue'
import { getTaskInfo, type TaskInfo } from '../../api/member/home'
import { open } from '../../platform/pages'
import { setState } from '../../store'
import { newestOnly } from '../../composables/newest-only'
import { accountPage } from '../../utils/web-page'

interface Task {
  title: string
  btnText: string
  run: () => void
}

const taskKinds: Record<number, ((info: TaskInfo) => Task) | undefined> = {
  1: info => ({
    title: `关注${info.WeChatAccount ?? ''}公众号`,
    btnText: '去关注',
    run: () => {
      if (info.OfficalAccountUrl) open(...accountPage(info))
    }
  }),
  2: () => ({
    title: '关注感兴趣的作物',
    btnText: '去关注',
    run: () => open('/page-person/follow-crop/follow-crop', { pageType: 'follow-crop' })
  }),
  3: () => ({ title: '设置头像/昵称', btnText: '去设置', run: () => open('/page-person/user-info/user-info') })
}
const allowPosition = 4

/** The member's open tasks, such as following crops. */
export function useTasks() {
  const info = ref<TaskInfo>({})
  const loadTasks = newestOnly(getTaskInfo, ({ Data }) => {
    info.value = Data ?? {}
    if (Data?.TaskList?.some(({ TaskTypeID }) => TaskTypeID === allowPosition)) setState('IsPositioning', false)
  })
  const taskList = computed(() =>
    (info.value.TaskList ?? []).flatMap(({ TaskTypeID }) => taskKinds[TaskTypeID]?.(info.value) ?? [])
  )
  return { taskList, loadTasks }
}
