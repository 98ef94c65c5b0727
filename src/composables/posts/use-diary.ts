import { computed, reactive } from 'vue'
import { getCropStat, getDiary, getDiaryList, type DiaryDetail, type DiaryListQuery } from '../../api/farm/diary'
import type { DayMark } from '../../components/diary/LuncCalendar.vue'
import { onReachBottom } from '../../platform/page-life'
import { dateText, parseDateTime } from '../../utils/dates'
import { newestOnly } from '../reading'
import { usePagedList } from '../use-paged-list'

/** What the screens of the planting diary share: the entries that `query` asks for, and the calendar's marks. */
export function useDiary(query: () => Partial<DiaryListQuery>) {
  const list = usePagedList(
    async PageID => {
      const { Data } = await getDiaryList({ PageID, PageSize: 10, ...query() })
      const items = Data?.DiaryList ?? []
      return { items, isLast: items.length < 10 }
    },
    entry => entry.DiaryID
  )
  onReachBottom(list.loadNext)

  const marks = reactive(new Map<number, DayMark[]>())
  /** The year that the calendar shows. */
  let year = Number(dateText().slice(0, 4))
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

  function replace(entry: DiaryDetail): void {
    const isIt = ({ DiaryID }: DiaryDetail) => Number(DiaryID) === Number(entry.DiaryID)
    const { SingleDate } = query()
    // It was moved to another day than the one that is shown.
    if (SingleDate && dateText(parseDateTime(entry.DiaryTime)) !== SingleDate) list.remove(isIt)
    else list.items.value = list.items.value.map(shown => (isIt(shown) ? entry : shown))
  }
  /** What the editor has changed or added to, until it has been read anew. */
  const changed = new Set<number>()
  const readChanged = newestOnly(
    () => Promise.all([...changed].map(DiaryID => getDiary({ DiaryID }))),
    replies => {
      changed.clear()
      for (const { Data } of replies) if (Data?.DiaryDetail) replace(Data.DiaryDetail)
    }
  )
  function noteModify({ id }: { id: number }): void {
    changed.add(id)
    void readChanged()
    void getCropDiary()
  }

  function removeItem(entry: DiaryDetail, appended?: DiaryDetail): void {
    if (appended) {
      entry.AppendedDiaryList = entry.AppendedDiaryList?.filter(other => other !== appended)
      return
    }
    changed.delete(entry.DiaryID)
    list.remove(({ DiaryID }) => DiaryID === entry.DiaryID)
  }

  /** How the calendar looks, and what it marks. */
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
