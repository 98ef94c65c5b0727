import { reactive } from 'vue'
import {
  getDailyWeather,
  getHourlyWeather,
  getTimelyWeather,
  getWarnings,
  getWeatherLocations,
  isOn,
  type DailyWeather,
  type HourlyWeather,
  type WarningNotice,
  type WeatherDetail,
  type WeatherLocationEntry
} from '../../api/farm/weather'
import { now } from '../../platform/clock'
import { state } from '../../store'
import { $formatDateTimeS } from '../../utils/dates'
import { newestOnly } from '../../composables/reading'

/** 2: the weather of the exact point; 1: that of its city. */
export type WeatherSort = 1 | 2

export interface Slide {
  place: WeatherLocationEntry
  /** it has been selected, or the one before it */
  isStarted: boolean
  isLoading: boolean
  hasFailed: boolean
  /** in which hour it was fetched: what it calls now, and today, has another meaning later */
  hour: string
  detail: Partial<WeatherDetail>
  warnings: WarningNotice[]
  hours: HourlyWeather[]
  days: DailyWeather[]
}

export const isOwn = ({ GridWeatherSubscribeID }: WeatherLocationEntry) => !Number(GridWeatherSubscribeID)
const ownPoint = () => ({ Longitude: state.longitude ?? '', Latitude: state.latitude ?? '' })
const guestPlace = (): WeatherLocationEntry => ({
  GridWeatherSubscribeID: 0,
  GridName: '我的位置',
  Location: '',
  ...ownPoint(),
  IsSubscribeExtreme: '0',
  IsSubscribeIndividual: '0'
})

async function currentWarnings(place: WeatherLocationEntry): Promise<WarningNotice[]> {
  const [extreme, individual] = [isOn(place.IsSubscribeExtreme), isOn(place.IsSubscribeIndividual)]
  const { Data } = await getWarnings({
    PageID: 1,
    PageSize: 2,
    IsEffective: 1,
    TypeID: isOwn(place) ? 1 : extreme === individual ? 0 : extreme ? 1 : 2,
    GridWeatherSubscribeID: isOwn(place) ? '' : place.GridWeatherSubscribeID,
    WeatherLocationID: place.WeatherLocationID ?? ''
  })
  return Data?.List ?? []
}

/** A member's places, once with the weather of the point and once with that of the city. */
export function useSlides() {
  const slides = reactive<Record<WeatherSort, Slide[] | undefined>>({ 1: undefined, 2: undefined })

  const loader = (sort: WeatherSort) =>
    newestOnly(
      async () => (state.MemberID ? ((await getWeatherLocations(ownPoint())).Data ?? []) : [guestPlace()]),
      places => {
        slides[sort] = places.map(place => ({
          place,
          isStarted: false,
          isLoading: false,
          hasFailed: false,
          hour: '',
          detail: {},
          warnings: [],
          hours: [],
          days: []
        }))
      }
    )
  const load = { 1: loader(1), 2: loader(2) }

  /** Fetches what a slide shows, unless it is there for this hour or on its way. */
  async function fill(sort: WeatherSort, index: number): Promise<void> {
    const slide = slides[sort]?.[index]
    const hour = $formatDateTimeS(now()).slice(0, 13)
    if (!slide || slide.isLoading || (slide.hours.length && !slide.hasFailed && slide.hour === hour)) return
    Object.assign(slide, { isStarted: true, isLoading: true, hasFailed: false, hour })
    const { Longitude, Latitude } = isOwn(slide.place) ? ownPoint() : slide.place
    const where = { Longitude, Latitude, LocationTypeID: sort }
    const parts = await Promise.allSettled([
      getTimelyWeather(where).then(({ Data }) => {
        slide.detail = Data?.WeatherDetail ?? {}
      }),
      getHourlyWeather(where).then(({ Data }) => {
        slide.hours = Data?.HourlyWeatherList ?? []
      }),
      getDailyWeather(where).then(({ Data }) => {
        slide.days = Data?.DailyWeatherList ?? []
      }),
      state.MemberID &&
        currentWarnings(slide.place).then(warnings => {
          slide.warnings = warnings
        })
    ])
    Object.assign(slide, { isLoading: false, hasFailed: parts.some(({ status }) => status === 'rejected') })
  }

  return { slides, load, fill }
}
