import { computed, reactive } from 'vue'
import { getCropStat, getDiary, getDiaryList, type DiaryListQuery } from '../../api/farm/diary'
import type { DayMark } from '../../components/diary/LuncCalendar.vue'
import { onReachBottom } from '../../platform/page-life'
import { dateText } from '../../utils/dates'
import { newestOnly } from '../newest-only'
import { usePagedList } from '../use-paged-list'

/** The planting diary: its entries, filtered by `query`, and the marks in the calendar. */
export function useDiary(query: () => Partial<DiaryListQuery>) {
  const list = usePagedList(
    async page => ({ items: (await getDiaryList({ ...page, ...query() })).Data?.DiaryList }),
    entry => entry.DiaryID
  )
  onReachBottom(list.loadNext)

  const marks = reactive(new Map<number, DayMark[]>())
  /** The year shown in the calendar. */
  let year = Number((query().SingleDate ?? dateText()).slice(0, 4))
  const getCropDiary = newestOnly(
    async (Year: number = year) => {
      year = Year
      return { Year, days: (await getCropStat({ Year })).Data?.DailyCropStat ?? [] }
    },
    ({ Year, days }) => {
      marks.set(
        Year,
        days.map(({ DiaryDate, IconPath, CropCount }) => ({ date: DiaryDate, icon: IconPath, title: CropCount }))
      )
    }
  )

  /** Loads an entry again after it has been changed or extended. */
  const noteModify = newestOnly(getDiary, ({ Data }) => {
    const changed = Data?.DiaryDetail
    if (changed) list.items.value = list.items.value.map(entry => (entry.DiaryID === changed.DiaryID ? changed : entry))
  })
  const removeItem = (id: number) => list.remove(({ DiaryID }) => DiaryID === id)

  /** The props of the calendar. */
  const calendar = computed(() => ({
    showLunar: true,
    weekend: false,
    weekType: '',
    firstDayOfWeek: 'sunday' as const,
    signList: [...marks.values()].flat(),
    onMonthChange: (month: { year: number }) => getCropDiary(month.year)
  }))

  return { ...list, calendar, getCropDiary, noteModify, removeItem }
}
