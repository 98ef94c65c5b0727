import { action, repeatable } from '../action'
import type { CropCategory } from './category'
import type { GoodsListEntry } from '../goods/goods'
import type { DailyWeather } from './weather'

/** One part of a diary entry. All paths are relative. */
export interface DiaryContentItem {
  DiaryContentID: number
  /** 1 text, 2 picture, 3 recording, 4 video */
  ContentTypeID: number
  /** the text, or the transcript of a recording */
  DiaryContent: string
  MediaPath: string
  ThumbImagePath: string
  /** seconds */
  MediaDuration: number
}

/** An item that was used, such as a fertiliser. */
export type DiaryGoodsEntry = Pick<GoodsListEntry, 'GoodsID' | 'GoodsAliasName' | 'GoodsAttributeList'> & {
  GoodsImagePath: string
}

interface DiaryPlace {
  ProvinceID: number
  CityID: number
  CountyID: number
  Location: string
}

/** A diary entry about one crop. Later additions are in `AppendedDiaryList`; they have no additions themselves. */
export interface DiaryDetail extends DiaryPlace {
  DiaryID: number
  CategoryDetail: CropCategory
  DiaryTime: string
  ProvinceAliasName?: string
  CityAliasName?: string
  CountyAliasName?: string
  /** "Day"; otherwise night */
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

/** A day with diary entries. */
interface DailyCropStat {
  DiaryDate: string
  /** icon of one of the day's crops */
  IconPath: string
  CropCount: number
}
export const getCropStat = repeatable<{ Year: number }, { DailyCropStat?: DailyCropStat[] }>(
  'share/v1/diary',
  'tarvex.diary.cropstat.get'
)

/** Returns the crops to filter the diary by. The tab character at the end is part of the action's name. */
export const getDiaryCrops = repeatable<object, { DiaryCategoryList?: CropCategory[] }>(
  'share/v1/category',
  'tarvex.category.searchable.get\t'
)

/** Returns the place of the last diary entry about a crop. */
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

/** Returns the farm supplies that the member has bought, for one crop or, with an empty `CategoryID`, for all. */
export const getBoughtInputs = repeatable<
  { CategoryID: number | ''; Keyword: string; PageID: number; PageSize: number },
  { AgrGoodsList?: DiaryGoodsEntry[]; AgrGoodsCount: number }
>('sharemall/v1/goods', 'tarvex.diaryagrlgoods.list.get')
