/*
 * Answers the requests for a member's fields, weather warnings and forecasts from data held per
 * world. Fields, opt-outs from official warnings, and notices are each kept behind perWorld, and
 * handlers change those stored objects in place. Requests that name a single field go through
 * ownField, which limits them to the member's own, and submitted forms pass through checked before
 * anything is stored. Forecasts hold no state: they are computed from the county and a day offset,
 * so the current, hourly and daily answers agree. homeField, warningCounts, newestWarning and
 * weatherOn give other modules the same data.
 */
import type { MenuBadgeStat } from '../../src/api/member/home'
import {
  addGrid,
  deleteGrid,
  disableGrid,
  disableOwnExtreme,
  editGrid,
  enableGrid,
  enableOwnExtreme,
  getGrid,
  getGrids,
  getIndividualWeatherConfig,
  getWarningLocations,
  getWarnings,
  getWeatherLocations,
  readAllWarnings,
  readWarning,
  setDefaultGrid,
  sortGrids,
  type GridForm,
  type GridWeatherSubscribeDetail,
  type IndividualSubscribeDetail,
  type WarningNotice
} from '../../src/api/farm/own-weather'
import { getDailyWeather, getHourlyWeather, getTimelyWeather, type DailyWeather } from '../../src/api/farm/weather'
import { $formatDateTimeS, dateText } from '../../src/utils/dates'
import { builtInConfig, kindsOff, weatherKinds } from '../../src/utils/farm/weather-kinds'
import { countyOf, placeOf, regionName } from '../content/regions'
import { answer, page, refuse, type Visit } from '../host/answer'
import { hoursAgo } from '../host/times'
import { perWorld, type World } from '../host/world'
import { countyAt, positionOf } from '../member/location'

/**
 * A stored field is the public detail plus its owner and its custom warning settings. detailOf
 * strips both additions again before a field is sent.
 */
interface Field extends GridWeatherSubscribeDetail {
  MemberID: number
  kinds: IndividualSubscribeDetail
}

const kindKeys = weatherKinds.map(({ key }) => key)

/**
 * Builds a complete field from a few values. Province, city and coordinates are derived from the
 * county, and `more` is spread last, so it overrides any default. Overriding `kinds` replaces the
 * whole set rather than merging single kinds.
 */
const field = (
  GridWeatherSubscribeID: number,
  MemberID: number,
  GridName: string,
  CountyID: number,
  Location: string,
  more: Partial<Field> = {}
): Field => {
  const { ProvinceID, CityID } = placeOf(CountyID)
  return {
    GridWeatherSubscribeID,
    MemberID,
    GridName,
    ProvinceID,
    CityID,
    CountyID,
    Location,
    ...positionOf(CountyID),
    StartMonth: '10',
    EndMonth: '3',
    IsNextYear: 1,
    GridWeatherSubscribeStatusID: '1',
    IsSubscribeExtreme: '1',
    IsSubscribeIndividual: '1',
    IsDefault: 0,
    kinds: {
      ...kindsOff(),
      LowTemperature: { IndividualSubscribeStatusID: '1', ThresholdValue: '2', ForecastRangeID: '3' }
    },
    ...more
  }
}

const firstFields = () => [
  field(1, 1001, '村东番茄大棚', 370783, '孙家集街道三元朱村东', { IsDefault: 1 }),
  field(2, 1001, '河滩小麦地', 370784, '景芝镇潍河西岸'),
  field(3, 1001, '南坡苹果园', 370682, '照旺庄镇南坡', { IsSubscribeIndividual: '0' }),
  field(4, 1001, '老村菜地', 370781, '何官镇老村口', { GridWeatherSubscribeStatusID: '2' }),
  field(5, 1002, '春梅的草莓棚', 370783, '洛城街道屯西村', { IsDefault: 1 })
]
/** The fields of all members, in the order that each member has chosen. */
const fields = perWorld(firstFields)
/**
 * The filter makes a new array that holds the stored objects themselves. Callers may therefore
 * sort the result freely, while a change to an element changes the stored field.
 */
const fieldsOf = (world: World, MemberID: number) => fields(world).filter(one => one.MemberID === MemberID)
/**
 * Status 1 means shown and 2 means disabled. The value is a string here, so it is converted before
 * the comparison.
 */
const isShown = (one: Field) => Number(one.GridWeatherSubscribeStatusID) === 1

/** Returns the field whose weather is shown on the home tab. */
export function homeField(world: World, MemberID?: number) {
  // The default field must also be enabled. If a member disables it, the result is undefined; no
  // other field takes its place.
  const shown = fields(world).find(one => one.MemberID === MemberID && isShown(one) && Number(one.IsDefault) === 1)
  return shown && { GridName: shown.GridName, Longitude: shown.Longitude, Latitude: shown.Latitude }
}

/** Members who have switched off the official warnings for their position. */
const withoutOwnExtreme = perWorld(() => new Set<number>())
// The set records opt-outs, so a member who is absent from it receives official warnings. Enabling
// therefore deletes the entry, and repeating either request changes nothing.
answer(enableOwnExtreme, (_params, { world, member }) => {
  withoutOwnExtreme(world).delete(member.MemberID)
})
answer(disableOwnExtreme, (_params, { world, member }) => {
  withoutOwnExtreme(world).add(member.MemberID)
})

/**
 * Finds a field among the member's own, so the number of another member's field gets the same
 * refusal as one that does not exist. The id may arrive as text and is converted first. The result
 * is the stored object, which lets callers edit it directly.
 */
function ownField({ world, member }: Visit, id: number | string): Field {
  const found = fieldsOf(world, member.MemberID).find(one => one.GridWeatherSubscribeID === Number(id))
  if (!found) throw refuse('该网格不存在或已删除')
  return found
}
/**
 * Removes the owner and the warning settings by destructuring. The copy is shallow and leaves the
 * stored field intact.
 */
const detailOf = ({ MemberID: _member, kinds: _kinds, ...detail }: Field) => detail

/** Checks the form of a field and returns the values to store. */
function checked(form: GridForm): Partial<Field> {
  const {
    GridName,
    CityID,
    CountyID,
    Location,
    StartMonth,
    EndMonth,
    IsNextYear,
    GridWeatherSubscribeStatusID,
    IsSubscribeExtreme,
    IsSubscribeIndividual
  } = form
  // An empty name is refused, and the length counts UTF-16 units: an emoji outside the basic plane
  // uses two of the 14.
  if (!GridName || GridName.length > 14) throw refuse('网格名称为1至14个字')
  const county = countyOf({ CityID, CountyID })
  if (!county || !Location) throw refuse('请填写网格位置')
  // Collects the settings of each known kind from the top level of the form into one object. A
  // kind missing from the form would make the check below throw, because it reads a property of
  // each entry.
  const kinds = Object.fromEntries(kindKeys.map(key => [key, form[key]])) as IndividualSubscribeDetail
  // Kinds that are switched off are not examined. One that is on needs a nonzero forecast range
  // and, except for PersistentOvercast, a threshold. The threshold is tested as text so that 0
  // counts as filled in: 0 becomes "0" and passes, whereas null and undefined become empty and
  // fail.
  const isIncomplete = kindKeys.some(
    key =>
      Number(kinds[key].IndividualSubscribeStatusID) === 1 &&
      (!Number(kinds[key].ForecastRangeID) ||
        (key !== 'PersistentOvercast' && !String(kinds[key].ThresholdValue ?? '')))
  )
  if (isIncomplete) throw refuse('请完善定制天气预警')
  // The region numbers and coordinates are derived from the county that was found, not copied from
  // the form, so they agree with each other.
  const place = placeOf(county)
  return {
    GridName,
    ProvinceID: place.ProvinceID,
    CityID: place.CityID,
    CountyID: place.CountyID,
    Location,
    StartMonth,
    EndMonth,
    IsNextYear,
    GridWeatherSubscribeStatusID,
    IsSubscribeExtreme,
    IsSubscribeIndividual,
    kinds,
    ...positionOf(county)
  }
}
answer(addGrid, (form, { world, member }) => {
  // Numbers are unique across all members, so the maximum is taken over the whole list. Fields 1
  // to 5 give 6; the extra 0 makes an empty list give 1 instead of minus infinity.
  const GridWeatherSubscribeID = Math.max(0, ...fields(world).map(one => one.GridWeatherSubscribeID)) + 1
  // The arguments are evaluated before push runs, so a refused form adds nothing. The form's
  // values overwrite the placeholders, but checked returns no IsDefault, so a new field starts as
  // not default.
  fields(world).push({ ...field(GridWeatherSubscribeID, member.MemberID, '', 370783, ''), ...checked(form) })
})
answer(editGrid, (form, visit) => {
  // Both the lookup and the check finish before anything is assigned, so a refusal leaves the
  // field as it was. Number, owner and IsDefault are not among the checked values and survive the
  // edit.
  Object.assign(ownField(visit, form.GridWeatherSubscribeID), checked(form))
})
answer(getGrid, ({ GridWeatherSubscribeID }, visit) => {
  const found = ownField(visit, GridWeatherSubscribeID)
  return { GridWeatherSubscribeDetail: detailOf(found), IndividualSubscribeDetail: found.kinds }
})
answer(getGrids, (_params, { world, member }) => fieldsOf(world, member.MemberID).map(detailOf))
answer(deleteGrid, ({ GridWeatherSubscribeID }, visit) => {
  const all = fields(visit.world)
  // ownField throws for an unknown number before splice runs. Otherwise indexOf would return -1
  // and splice would remove the last field in the list.
  all.splice(all.indexOf(ownField(visit, GridWeatherSubscribeID)), 1)
})
answer(enableGrid, ({ GridWeatherSubscribeID }, visit) => {
  ownField(visit, GridWeatherSubscribeID).GridWeatherSubscribeStatusID = '1'
})
answer(disableGrid, ({ GridWeatherSubscribeID }, visit) => {
  ownField(visit, GridWeatherSubscribeID).GridWeatherSubscribeStatusID = '2'
})
answer(setDefaultGrid, ({ GridWeatherSubscribeID }, visit) => {
  const chosen = ownField(visit, GridWeatherSubscribeID)
  // Compares object identity and writes 1 or 0 to each of the member's fields, which leaves
  // exactly one default.
  for (const one of fieldsOf(visit.world, visit.member.MemberID)) one.IsDefault = Number(one === chosen)
})
answer(sortGrids, ({ SortList }, { world, member }) => {
  // Gives the one-based place in SortList. A field that is not listed yields -1 + 1 = 0, which is
  // falsy and becomes Infinity, so it goes to the end.
  const place = ({ GridWeatherSubscribeID }: Field) =>
    SortList.map(Number).indexOf(GridWeatherSubscribeID) + 1 || Infinity
  // Equal places are handled separately because Infinity - Infinity is NaN. The sort is stable, so
  // unlisted fields keep their previous order.
  const sorted = fieldsOf(world, member.MemberID).sort((one, other) =>
    place(one) === place(other) ? 0 : place(one) - place(other)
  )
  // Refills just the slots that this member already occupies, so the fields of others do not move.
  // With the initial data and SortList 3, 1, the first four slots become 3, 1, 2, 4, while field 5
  // of member 1002 stays in the fifth.
  fields(world).forEach((one, index, all) => {
    if (one.MemberID === member.MemberID) all[index] = sorted.shift()!
  })
})

answer(getIndividualWeatherConfig, () => {
  const config = builtInConfig()
  return {
    ...config,
    DropTemperature: { ...config.DropTemperature, StatHours: 24 },
    PersistentOvercast: { ...config.PersistentOvercast, StatDays: 3 }
  }
})

/**
 * Fields get 9001 plus their own number as location number. Those start at 1, so field 1 becomes
 * 9002 and none collides with the member's position.
 */
const ownLocationID = 9001
// The member's position comes first, with the coordinates of the request, followed by the enabled
// fields with the default one leading. The keyword filter runs over the joined list, so it can
// drop the position row too.
answer(getWeatherLocations, ({ Longitude, Latitude, Keyword }, { world, member }) =>
  [
    {
      GridWeatherSubscribeID: 0,
      GridName: '我的位置',
      Location: '',
      CountyName: '',
      Longitude,
      Latitude,
      WeatherLocationID: ownLocationID,
      IsSubscribeExtreme: withoutOwnExtreme(world).has(member.MemberID) ? '0' : '1',
      IsSubscribeIndividual: '0',
      IsDefault: 0
    },
    ...fieldsOf(world, member.MemberID)
      .filter(isShown)
      .sort((one, other) => Number(other.IsDefault) - Number(one.IsDefault))
      .map(one => ({
        ...detailOf(one),
        CountyName: regionName(one.CountyID),
        WeatherLocationID: 9001 + one.GridWeatherSubscribeID
      }))
  ].filter(({ GridName }) => !Keyword || GridName.includes(Keyword))
)

/**
 * A warning. `field` is the number of the member's field, or 0 for the member's position. `quoted` is the index of an
 * earlier warning that this one refers to.
 */
type WarningRow = [
  hoursAgo: number,
  isInForce: boolean,
  field: number,
  severityOrColour: string,
  title: string,
  icon: string,
  text: string,
  quoted?: number
]
/**
 * Rows must stay newest first, because newestWarning takes the first notice. A row's index also
 * enters its notice number and is what `quoted` points to: row 2 quotes row 10, and row 3 quotes
 * row 7. Inserting a row in between means adjusting those references and the unread indexes below.
 */
const warningRows: WarningRow[] = [
  [30, true, 0, 'Blue', '寒潮蓝色预警', 'cold', '预计未来48小时最低气温下降8℃以上，请注意大棚保温。'],
  [31, true, 1, '#5BC7AA', '低温预警', 'custom_cold', '预计明晨最低气温0℃，低于您设置的2℃，请及时加盖保温被。'],
  [32, true, 1, '#5EACD7', '降温预警', 'custom_drop', '预计未来24小时降温9℃，超过您设置的8℃。', 10],
  [40, true, 1, 'Yellow', '大风黄色预警', 'gale', '预计今天夜间阵风可达8级，请加固棚膜和压膜线。', 7],
  [52, true, 2, 'Orange', '霜冻橙色预警', 'frost', '预计明晨地面最低温度降到-3℃以下，露地作物请做好防冻。'],
  [75, false, 2, '#83BE60', '降水预警', 'custom_rain', '预计未来2天有中雨，请提前清沟排水。'],
  [90, false, 0, 'Red', '暴雨红色预警', 'rainstorm', '3小时降雨量将达100毫米以上，请远离低洼地块。'],
  [110, false, 1, 'Blue', '大风蓝色预警', 'gale', '预计未来24小时平均风力可达6级。'],
  [140, false, 2, '#D8AF6C', '大风预警', 'custom_wind', '预计明天风力7级，大于您设置的6级。'],
  [170, false, 1, '#8F9FAC', '连阴预警', 'custom_overcast', '预计未来3天连续阴天，请注意棚内补光和通风。'],
  [200, false, 1, '#5EACD7', '降温预警', 'custom_drop', '预计未来24小时降温8℃。'],
  [260, false, 0, 'Gray', '大雾预警', 'fog', '能见度小于500米，运菜车辆请减速慢行。'],
  [300, false, 1, '#F69666', '高温预警', 'custom_heat', '预计明天最高气温36℃，请及时放风降温。']
]

/**
 * The three added properties serve filtering and counting here, and getWarnings removes them from
 * its answer. FieldID is 0 for a warning about the member's position.
 */
interface Notice extends WarningNotice {
  MemberID: number
  FieldID: number
  isEffective: boolean
}
const notices = perWorld(() =>
  [1001, 1002].flatMap(MemberID => {
    // Uses a fresh set of the initial fields, so renaming or deleting a field later does not alter
    // the text of its warnings.
    const own = firstFields().filter(one => one.MemberID === MemberID)
    const detail = ([hours, isEffective, place, SeverityColor, title, icon, Content]: WarningRow, index: number) => {
      // The remainder maps a row's field number onto however many fields the member has. For row
      // field 2, member 1001 gets the second of four, while member 1002 gets the single one. Place
      // 0 gives index -1 and thus undefined, so a custom warning needs a place of at least 1.
      const where = own[(place - 1) % own.length]
      // A colour beginning with # marks a custom warning; a colour word marks an official one.
      // This decides which shape is returned.
      const [isOfficial, time] = [!SeverityColor.startsWith('#'), $formatDateTimeS(hoursAgo(hours))]
      const common = {
        WarningTypeName: title,
        Content,
        Status: isEffective ? '' : '已失效',
        SeverityColor,
        IconPath: `/warning_${icon}.png`,
        SendTime: time
      }
      return isOfficial
        ? {
            ...common,
            ExtremeWarningID: 500 + index,
            WarningTitle: `寿光市气象台发布${title}`,
            PublishCityName: '潍坊市寿光市',
            Publisher: '寿光市气象台',
            DataSource: '["国家预警信息发布中心"]'
          }
        : {
            ...common,
            IndividualWarningID: 700 + index,
            WarningTitle: `${where!.GridName}${title}`,
            GridName: where!.GridName,
            Location: where!.Location
          }
    }
    return warningRows.map((one, index): Notice => {
      const [hours, isEffective, place, severity, , , , quoted] = one
      const isOfficial = !severity.startsWith('#')
      // The quoted detail is stored under a key chosen by the quoting row's kind, so both rows
      // should be of the same kind, as the two existing pairs are. Without a quotation the value
      // is an empty object.
      const quote = quoted === undefined ? {} : detail(warningRows[quoted]!, quoted)
      // The farmer 1001 has two unread warnings that are no longer in force. The member 1002 has not read the newest
      // three.
      const isUnread = MemberID === 1001 ? index === 6 || index === 8 : index < 3
      // Multiplying by 100 leaves room for 100 rows per member: row 2 is 100102 for member 1001
      // and 100202 for member 1002.
      return {
        WarningNoticeID: MemberID * 100 + index,
        WarningTypeID: isOfficial ? 1 : 2,
        WarningNoticeStatusID: isUnread ? 1 : 2,
        AddTime: $formatDateTimeS(hoursAgo(hours)),
        [isOfficial ? 'ExtremeWarningDetail' : 'IndividualWarningDetail']: detail(one, index),
        [isOfficial ? 'QuoteExtremeWarningDetail' : 'QuoteIndividualWarningDetail']: quote,
        MemberID,
        FieldID: place && own[(place - 1) % own.length]!.GridWeatherSubscribeID,
        isEffective
      }
    })
  })
)
const noticesOf = (world: World, MemberID?: number) => notices(world).filter(one => one.MemberID === MemberID)
const isUnread = ({ WarningNoticeStatusID }: WarningNotice) => WarningNoticeStatusID === 1

/** Counts the unread warnings that are in force. */
export function warningCounts(world: World, MemberID?: number): MenuBadgeStat {
  // Expired warnings are left out here, unlike in NotReadCount of getWarnings. Initially member
  // 1001 gets 0 here but 2 there. Member 1002 gets 3, of which one is official and two are custom.
  const unread = noticesOf(world, MemberID).filter(one => one.isEffective && isUnread(one))
  const ExtremeWarningCount = unread.filter(({ WarningTypeID }) => WarningTypeID === 1).length
  return {
    WeatherWarningCount: unread.length,
    ExtremeWarningCount,
    IndividualWarningCount: unread.length - ExtremeWarningCount
  }
}
/** The newest warning, for the list of messages. */
export function newestWarning(world: World, MemberID: number) {
  // Relies on the list being newest first. A member without notices gets undefined.
  const newest = noticesOf(world, MemberID)[0]
  return newest && { text: newest.ExtremeWarningDetail?.WarningTitle ?? '', time: new Date(newest.AddTime).getTime() }
}

answer(
  getWarnings,
  (
    { PageID, PageSize, TypeID, StartDate, EndDate, GridWeatherSubscribeID, WeatherLocationID, IsEffective },
    { world, member }
  ) => {
    const all = noticesOf(world, member.MemberID)
    const List = all.filter(one => {
      const day = one.AddTime.slice(0, 10)
      // Each filter is skipped when its value is empty or zero. Days are compared as text, which
      // needs the same year-first layout on both sides. A field number takes precedence; without
      // one, any nonzero WeatherLocationID selects the warnings for the member's position.
      return (
        (!Number(TypeID) || one.WarningTypeID === Number(TypeID)) &&
        (!Number(IsEffective) || one.isEffective) &&
        (!StartDate || day >= StartDate.trim()) &&
        (!EndDate || day <= EndDate.trim()) &&
        (Number(GridWeatherSubscribeID)
          ? one.FieldID === Number(GridWeatherSubscribeID)
          : !Number(WeatherLocationID) || !one.FieldID)
      )
    })
    // The unread count covers all of the member's notices, whatever filters are set, while the
    // list holds one page of the matches.
    return {
      NotReadCount: all.filter(isUnread).length,
      List: page(List, PageID, PageSize).map(
        ({ MemberID: _member, FieldID: _field, isEffective: _effective, ...notice }) => notice
      )
    }
  }
)
answer(readWarning, ({ WarningNoticeID }, { world, member }) => {
  // An unknown number is ignored without a refusal, and reading a notice twice has no further
  // effect.
  const notice = noticesOf(world, member.MemberID).find(one => one.WarningNoticeID === Number(WarningNoticeID))
  if (notice) notice.WarningNoticeStatusID = 2
})
answer(readAllWarnings, (_params, { world, member }) => {
  for (const notice of noticesOf(world, member.MemberID)) notice.WarningNoticeStatusID = 2
})
// Disabled fields are listed too, unlike in getWeatherLocations, so their past warnings can still
// be selected.
answer(getWarningLocations, (_params, { world, member }) => [
  { WeatherLocationID: ownLocationID, LocationName: '我的位置', LocationType: 'MemberLocation' },
  ...fieldsOf(world, member.MemberID).map(({ GridWeatherSubscribeID, GridName }) => ({
    GridWeatherSubscribeID,
    LocationName: GridName,
    LocationType: 'GridLocation'
  }))
])

const skies = [
  ['晴', 'sunny'],
  ['多云', 'cloudy'],
  ['小雨', 'rain'],
  ['阴', 'overcast'],
  ['小雪', 'snow'],
  ['晴', 'sunny']
] as const
const two = (value: number) => String(value).padStart(2, '0')

/** A county has the same weather everywhere and all day. */
function weatherAt(position: Parameters<typeof countyAt>[0], day = 0) {
  const place = countyAt(position)
  const sky = (place + day) % skies.length
  const [condition, icon] = skies[sky]!
  const high = icon === 'snow' ? 1 : 14 + (place % 7) - (day % 4) * 2
  return {
    condition,
    IconPath: `/weather_${icon}.png`,
    isWet: icon === 'rain' || icon === 'snow',
    high,
    low: high - 9 - (day % 3),
    wind: 1 + ((place + day) % 4)
  }
}
/** Sunrise or sunset today at the 37th parallel, as "07:15". Noon is at 12:05. */
function sunTime(side: -1 | 1): string {
  // The years since a midwinter: 1 January 1970 came about ten days after the solstice. Whole
  // years do not matter to the cosine below.
  const sinceMidwinter = (Date.now() / 86400000 + 10) / 365.25
  // The bracket is half the length of the day in hours. At midwinter the cosine is 1, so it is
  // 4.83, and the sun rises at 7.25, shown as 07:15, and sets at 16.91, shown as 16:54.
  const time = 12.08 + side * (6.1 - 1.27 * Math.cos(2 * Math.PI * sinceMidwinter))
  return `${two(Math.floor(time))}:${two(Math.floor((time % 1) * 60))}`
}
answer(getTimelyWeather, where => {
  const { condition, IconPath, isWet, high, low, wind } = weatherAt(where)
  return {
    WeatherDetail: {
      TemperatureText: `${high - 3}°`,
      WeatherIconCodePath: IconPath,
      WeatherCondition: condition,
      MinTemperatureText: `${low}°`,
      MaxTemperatureText: `${high}°`,
      WindDirection: '南风',
      WindScaleText: `${wind}级`,
      SunriseTimeText: sunTime(-1),
      SunsetTimeText: sunTime(1),
      HumidityText: isWet ? '86%' : '48%',
      PrecipitationText: isWet ? '3.2mm' : '0mm'
    }
  }
})
answer(getHourlyWeather, where => ({
  HourlyWeatherList: Array.from({ length: 24 }, (_, hour) => {
    // The first 14 entries use today's weather and the remaining ten tomorrow's. The split counts
    // from now and does not follow midnight.
    const { IconPath, isWet, high, wind } = weatherAt(where, hour < 14 ? 0 : 1)
    // Entry 0 is the present and has the same temperature as getTimelyWeather, the high minus 3.
    // The sine lowers it by up to 3 more degrees at entry 12: a high of 14 gives 11 now and 8
    // then. The chance of rain cycles through 60, 70, 80 and 90 percent.
    return {
      WeatherTimeText: hour ? `${two((new Date().getHours() + hour) % 24)}:00` : '现在',
      WeatherIconCodePath: IconPath,
      IsRainySnowWeather: Number(isWet),
      PoPText: isWet ? `${60 + (hour % 4) * 10}%` : '',
      TemperatureText: `${high - 3 - Math.round(3 * Math.sin((hour / 24) * Math.PI))}°`,
      WindScale: wind
    }
  })
}))

/** The weather `day` days from today. The default position is in the county where most members live. */
export function weatherOn(day: number, where = positionOf(370783)): DailyWeather {
  const date = new Date(Date.now() + day * 86400000)
  // The absolute value keeps the remainders in weatherAt from turning negative. A past day
  // therefore has the weather of the day equally far ahead: -2 matches 2.
  const { condition, IconPath, high, low, wind } = weatherAt(where, Math.abs(day))
  return {
    WeatherDate: dateText(date),
    WeatherWeek: day ? `周${'日一二三四五六'[date.getDay()]}` : '今天',
    WeatherMonthDay: `${date.getMonth() + 1}/${date.getDate()}`,
    DayCondition: condition,
    DayIconCodePath: IconPath,
    DayWindDirection: '南风',
    DayWindScaleText: `${wind}级`,
    NightCondition: condition,
    NightIconCodePath: IconPath,
    NightWindDirection: '北风',
    NightWindScaleText: `${wind}级`,
    MaxTemperature: high,
    MinTemperature: low,
    MaxTemperatureText: `${high}°`,
    MinTemperatureText: `${low}°`
  }
}
answer(getDailyWeather, where => ({ DailyWeatherList: Array.from({ length: 7 }, (_, day) => weatherOn(day, where)) }))
