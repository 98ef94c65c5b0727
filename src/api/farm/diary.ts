import { action, repeatable } from '../action'
import type { CropCategory } from './category'
import type { GoodsListEntry } from '../goods/goods'
import type { DailyWeather } from './weather'

/** What one entry holds, in order. All paths are relative. */
export interface DiaryContentItem {
  DiaryContentID: number
  /** 1: text; 2: picture; 3: voice; 4: video */
  ContentTypeID: number
  /** the text, or what a voice note says */
  DiaryContent: string
  MediaPath: string
  ThumbImagePath: string
  /** seconds */
  MediaDuration: number
}

/** A farm input that was used. */
export type DiaryGoodsEntry = Pick<GoodsListEntry, 'GoodsID' | 'GoodsAliasName' | 'GoodsAttributeList'> & {
  GoodsImagePath: string
}

interface DiaryPlace {
  ProvinceID: number
  CityID: number
  CountyID: number
  Location: string
}

/** Work on one crop at one moment. What was added to it later stands in `AppendedDiaryList`, one level deep. */
export interface DiaryDetail extends DiaryPlace {
  DiaryID: number
  CategoryDetail: CropCategory
  DiaryTime: string
  ProvinceAliasName?: string
  CityAliasName?: string
  CountyAliasName?: string
  /** "Day", or the night */
  TimeRange: string
  WeatherDetail?: DailyWeather
  ContentList: DiaryContentItem[]
  DiaryGoodsList?: DiaryGoodsEntry[]
  AppendedDiaryList?: DiaryDetail[]
}

export interface DiaryListQuery {
  PageID: number
  PageSize: number
  /** one day, "2026-05-01" */
  SingleDate?: string
  StartDate?: string
  EndDate?: string
  CategoryID?: number | string
  Keyword?: string
}
export const getDiaryList = repeatable<DiaryListQuery, { DiaryList?: DiaryDetail[] }>(
  'share/v1/diary',
  'tarvex.diary.list.get'
)
export const getDiary = repeatable<{ DiaryID: number }, { DiaryDetail?: DiaryDetail }>(
  'share/v1/diary',
  'tarvex.diary.detail.get'
)
export const deleteDiary = repeatable<{ DiaryID: number }>('share/v1/diary', 'tarvex.diary.del')

/** How many crops a day of the year has entries for, and the icon of one of them. */
interface DailyCropStat {
  DiaryDate: string
  IconPath: string
  CropCount: number
}
export const getCropStat = repeatable<{ Year: number }, { DailyCropStat?: DailyCropStat[] }>(
  'share/v1/diary',
  'tarvex.diary.cropstat.get'
)

/** The crops that the diary can be searched by. The service knows the action under this name, with the tab at its end. */
export const getDiaryCrops = repeatable<object, { DiaryCategoryList?: CropCategory[] }>(
  'share/v1/category',
  'tarvex.category.searchable.get\t'
)

/** Where the member last noted something about a crop. */
export const getLastPlace = repeatable<{ CategoryID: number }, Partial<DiaryPlace>>(
  'share/v1/diary',
  'tarvex.lastdiary.crop.get'
)

export interface DiaryRecord extends DiaryPlace {
  CategoryID: number
  DiaryTime: string
  DiaryContentList: Partial<DiaryContentItem>[]
  Latitude: ''
  OrderGoodsIDList?: number[]
}
export const addDiary = action<DiaryRecord>('share/v1/diary', 'tarvex.diary.add')
export const modifyDiary = repeatable<DiaryRecord & { DiaryID: number }>('share/v1/diary', 'tarvex.diary.modify')
/** Adds to the entry `ParentID`. */
export const appendDiary = action<DiaryRecord & { ParentID: number }>('share/v1/diary', 'tarvex.diary.append')

/** What the member has bought, for one crop or, without `CategoryID`, in all. */
export const getBoughtInputs = repeatable<
  { CategoryID: number | ''; Keyword: string; PageID: number; PageSize: number },
  { AgrGoodsList?: DiaryGoodsEntry[]; AgrGoodsCount: number }
>('sharemall/v1/goods', 'tarvex.diaryagrlgoods.list.get')
