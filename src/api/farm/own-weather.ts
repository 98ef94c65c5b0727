import { action, repeatable } from '../action'
import type { Flag } from './weather'

/** A field whose weather a member has subscribed to. */
export interface GridWeatherSubscribeDetail {
  GridWeatherSubscribeID: number
  GridName: string
  ProvinceID: number
  CityID: number
  CountyID: number
  Location: string
  Longitude: string
  Latitude: string
  /** the months in which it is watched; with IsNextYear the last one lies in the next year */
  StartMonth: Flag
  EndMonth: Flag
  IsNextYear: Flag
  /** 1: shown; else hidden */
  GridWeatherSubscribeStatusID: Flag
  /** warnings of the weather bureaus */
  IsSubscribeExtreme: Flag
  /** warnings by the member's own thresholds */
  IsSubscribeIndividual: Flag
  IsDefault?: Flag
}

/** A member's own warning of one kind. */
export interface IndividualSubscribeItem {
  /** 1 on, 2 off */
  IndividualSubscribeStatusID: Flag
  ThresholdValue?: Flag
  /** place of the value among those on offer */
  ThresholdIndex?: number
  /** how many days ahead the forecast is watched */
  ForecastRangeID: Flag
}
export type KindKey =
  'Precipitation' | 'HighTemperature' | 'LowTemperature' | 'DropTemperature' | 'StrongWind' | 'PersistentOvercast'
export type IndividualSubscribeDetail = Record<KindKey, IndividualSubscribeItem>

export interface WeatherChoice {
  Key: string
  Value: string
}
interface KindConfig {
  Threshold?: WeatherChoice[]
  ForecastRange: WeatherChoice[]
  StatHours?: Flag
  StatDays?: Flag
}
export type IndividualWeatherConfig = Record<KindKey, KindConfig>

const subscribe = 'share/v1/weathersubscribe'
interface GridID {
  GridWeatherSubscribeID: number | string
}
export type GridForm = Omit<
  GridWeatherSubscribeDetail,
  'GridWeatherSubscribeID' | 'Longitude' | 'Latitude' | 'IsDefault'
> &
  IndividualSubscribeDetail
export const addGrid = action<GridForm>(subscribe, 'tarvex.gridweather.subscribe')
export const editGrid = repeatable<GridForm & GridID>(subscribe, 'tarvex.gridweather.subscribe.edit')
export const getGrid = repeatable<
  GridID,
  { GridWeatherSubscribeDetail: GridWeatherSubscribeDetail; IndividualSubscribeDetail: IndividualSubscribeDetail }
>(subscribe, 'tarvex.gridweather.subscribe.get')
export const getGrids = repeatable<object, GridWeatherSubscribeDetail[]>(subscribe, 'tarvex.gridweather.subscribe.list')
export const deleteGrid = repeatable<GridID>(subscribe, 'tarvex.gridweather.subscribe.delete')
export const enableGrid = repeatable<GridID>(subscribe, 'tarvex.gridweather.subscribe.enable')
export const disableGrid = repeatable<GridID>(subscribe, 'tarvex.gridweather.subscribe.disable')
export const setDefaultGrid = repeatable<GridID & { IsDefault: '1' }>(
  subscribe,
  'tarvex.gridweather.subscribe.setdefault',
  { IsDefault: '1' }
)
export const sortGrids = repeatable<{ SortList: (number | string)[] }>(subscribe, 'tarvex.gridweather.subscribe.sort')
export const getIndividualWeatherConfig = repeatable<object, IndividualWeatherConfig>(
  subscribe,
  'tarvex.individualweather.config.get'
)

/** A place whose weather the member sees: a field, or with GridWeatherSubscribeID 0 where he is. */
export interface WeatherLocationEntry extends GridID {
  GridName: string
  Location: string
  CountyName?: string
  Longitude: string
  Latitude: string
  WeatherLocationID?: number
  IsSubscribeExtreme: Flag
  IsSubscribeIndividual: Flag
  IsDefault?: Flag
}
export const getWeatherLocations = repeatable<
  { Longitude: string; Latitude: string; Keyword?: string },
  WeatherLocationEntry[]
>(subscribe, 'tarvex.gridweather.subscribe.forecast')

/** What both sorts of warnings tell. */
interface WarningDetail {
  WarningTitle: string
  WarningTypeName: string
  Content: string
  /** such as "已失效" */
  Status: string
  SeverityColor: string
  IconPath: string
  SendTime: string
}
export interface ExtremeWarningDetail extends WarningDetail {
  ExtremeWarningID: number
  PublishCityName: string
  Publisher: string
  /** a JSON list of names */
  DataSource: string
}
export interface IndividualWarningDetail extends WarningDetail {
  IndividualWarningID: number
  GridName: string
  Location: string
}
export interface WarningNotice {
  WarningNoticeID: number
  /** 1 of a weather bureau, 2 by the member's own thresholds */
  WarningTypeID: Flag
  /** 1 unread, 2 read */
  WarningNoticeStatusID: Flag
  AddTime: string
  ExtremeWarningDetail?: Partial<ExtremeWarningDetail> | null
  /** an earlier warning that this one refers to */
  QuoteExtremeWarningDetail?: Partial<ExtremeWarningDetail> | null
  IndividualWarningDetail?: Partial<IndividualWarningDetail> | null
  QuoteIndividualWarningDetail?: Partial<IndividualWarningDetail> | null
}

const warning = 'share/v1/weatherwarning'
interface WarningQuery {
  PageID: number
  PageSize: number
  /** 0 all, 1 of the weather bureaus, 2 by own thresholds */
  TypeID: number
  StartDate?: string
  EndDate?: string
  GridWeatherSubscribeID: number | string
  WeatherLocationID: number | string
  /** 1: only those in force */
  IsEffective?: 1
}
export const getWarnings = repeatable<WarningQuery, { NotReadCount: number; List: WarningNotice[] }>(
  warning,
  'tarvex.weatherwarning.list.get'
)
export const readWarning = repeatable<{ WarningNoticeID: number }>(warning, 'tarvex.warningnotice.read')
export const readAllWarnings = repeatable(warning, 'tarvex.warningnotice.readall')

export interface WarningLocationEntry {
  GridWeatherSubscribeID?: number
  WeatherLocationID?: number
  LocationName: string
  /** "GridLocation": a field */
  LocationType: string
}
export const getWarningLocations = repeatable<object, WarningLocationEntry[]>(
  warning,
  'tarvex.warningnotice.location.list.get'
)

/** Warnings of the weather bureaus for where the member is. */
export const enableOwnExtreme = repeatable('share/v1/member', 'tarvex.memberlocation.extreme.enable')
export const disableOwnExtreme = repeatable('share/v1/member', 'tarvex.memberlocation.extreme.disable')
