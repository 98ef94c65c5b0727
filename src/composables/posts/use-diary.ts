import { computed, reactive, ref } from 'vue'
import { getCropStat, getDiary, getDiaryList, type DiaryDetail, type DiaryListQuery } from '../../api/farm/diary'
import type { DayMark } from '../../components/diary/LuncCalendar.vue'
import { onReachBottom } from '../../platform/page-life'
import { dateText, parseDateTime } from '../../utils/dates'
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
  const year = ref(Number(dateText().slice(0, 4)))
  async function getCropDiary(Year = year.value): Promise<void> {
    year.value = Year
    const { Data } = await getCropStat({ Year })
    if (Data?.DailyCropStat)
      marks.set(
        Year,
        Data.DailyCropStat.map(({ DiaryDate, IconPath, CropCount }) => ({
          date: DiaryDate,
          icon: IconPath,
          title: CropCount
        }))
      )
  }

  /** The editor has changed an entry or added to it. */
  async function noteModify({ id }: { id: number }): Promise<void> {
    const { Data } = await getDiary({ DiaryID: id })
    const entry = Data?.DiaryDetail
    void getCropDiary()
    const { SingleDate } = query()
    // It was moved to another day than the one that is shown.
    if (entry && SingleDate && dateText(parseDateTime(entry.DiaryTime)) !== SingleDate)
      list.remove(({ DiaryID }) => Number(DiaryID) === Number(id))
    else if (entry)
      list.items.value = list.items.value.map(shown => (Number(shown.DiaryID) === Number(id) ? entry : shown))
  }

  function removeItem(entry: DiaryDetail, appended?: DiaryDetail): void {
    if (appended) entry.AppendedDiaryList = entry.AppendedDiaryList?.filter(other => other !== appended)
    else list.remove(({ DiaryID }) => DiaryID === entry.DiaryID)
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
