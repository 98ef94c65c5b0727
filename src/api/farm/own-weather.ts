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
  /** the subscription runs from `StartMonth` to `EndMonth` */
  StartMonth: Flag
  EndMonth: Flag
  /** 1: `EndMonth` is in the next year */
  IsNextYear: Flag
  /** 1 enabled; otherwise disabled */
  GridWeatherSubscribeStatusID: Flag
  /** warnings of the weather bureaus */
  IsSubscribeExtreme: Flag
  /** warnings by the member's own thresholds */
  IsSubscribeIndividual: Flag
  IsDefault?: Flag
}

/** The member's settings for one kind of warning. */
export interface IndividualSubscribeItem {
  /** 1 on, 2 off */
  IndividualSubscribeStatusID: Flag
  ThresholdValue?: Flag
  /** index of the value in the list of choices */
  ThresholdIndex?: number
  /** how many days ahead to warn */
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

/** A field of the member, or, with `GridWeatherSubscribeID` 0, the member's position. */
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
  /** 1 from a weather bureau, 2 by the member's own thresholds */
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
  /** 0 all, 1 from the weather bureaus, 2 by the member's own thresholds */
  TypeID: number
  StartDate?: string
  EndDate?: string
  GridWeatherSubscribeID: number | string
  WeatherLocationID: number | string
  /** 1: only warnings in force */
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

// Warnings of the weather bureaus for the member's position
export const enableOwnExtreme = repeatable('share/v1/member', 'tarvex.memberlocation.extreme.enable')
export const disableOwnExtreme = repeatable('share/v1/member', 'tarvex.memberlocation.extreme.disable')
