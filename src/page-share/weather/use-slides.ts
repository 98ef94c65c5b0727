import { reactive } from 'vue'
import {
  getWarnings,
  getWeatherLocations,
  type WarningNotice,
  type WeatherLocationEntry
} from '../../api/farm/own-weather'
import {
  getDailyWeather,
  getHourlyWeather,
  getTimelyWeather,
  isOn,
  type DailyWeather,
  type HourlyWeather,
  type WeatherDetail
} from '../../api/farm/weather'
import { now } from '../../platform/clock'
import { state } from '../../store'
import { $formatDateTimeS } from '../../utils/dates'
import { newestOnly } from '../../composables/newest-only'

/** 2: the weather at the exact position; 1: in its city. */
export type WeatherSort = 1 | 2

export interface Slide {
  place: WeatherLocationEntry
  /** loading has begun; the slide is empty until then */
  isStarted: boolean
  /** pending while the weather is being loaded */
  loading?: Promise<void>
  hasFailed: boolean
  /** hour of the last load; in the next hour the weather is loaded again */
  hour: string
  detail: Partial<WeatherDetail>
  warnings: WarningNotice[]
  hours: HourlyWeather[]
  days: DailyWeather[]
}

export const isOwn = ({ GridWeatherSubscribeID }: WeatherLocationEntry) => !GridWeatherSubscribeID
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

/** The slides of a member's places, one list for each `WeatherSort`. */
export function useSlides() {
  const slides = reactive<Record<WeatherSort, Slide[] | undefined>>({ 1: undefined, 2: undefined })

  const readPlaces = async () =>
    state.MemberID ? ((await getWeatherLocations(ownPoint())).Data ?? []) : [guestPlace()]
  const loader = (sort: WeatherSort) =>
    newestOnly(readPlaces, places => {
      slides[sort] = places.map(place => ({
        place,
        isStarted: false,
        hasFailed: false,
        hour: '',
        detail: {},
        warnings: [],
        hours: [],
        days: []
      }))
    })
  const loadPlaces = { 1: loader(1), 2: loader(2) }

  /** Makes the user's own position load again. The slides are copied, so that replies for the old position are ignored. */
  function resetOwnSlides(): void {
    for (const list of [slides[1], slides[2]])
      list?.forEach((slide, index) => {
        if (isOwn(slide.place)) list[index] = { ...slide, hour: '', loading: undefined }
      })
  }

  async function loadSlide(slide: Slide, sort: WeatherSort, hour: string): Promise<void> {
    Object.assign(slide, { isStarted: true, hasFailed: false, hour })
    const { Longitude, Latitude } = isOwn(slide.place) ? ownPoint() : slide.place
    const position = { Longitude, Latitude, LocationTypeID: sort }
    const parts = await Promise.allSettled([
      getTimelyWeather(position).then(({ Data }) => {
        slide.detail = Data?.WeatherDetail ?? {}
      }),
      getHourlyWeather(position).then(({ Data }) => {
        slide.hours = Data?.HourlyWeatherList ?? []
      }),
      getDailyWeather(position).then(({ Data }) => {
        slide.days = Data?.DailyWeatherList ?? []
      }),
      state.MemberID &&
        currentWarnings(slide.place).then(warnings => {
          slide.warnings = warnings
        })
    ])
    slide.loading = undefined
    const failed = parts.find(({ status }) => status === 'rejected')
    slide.hasFailed = Boolean(failed)
    if (failed) throw (failed as PromiseRejectedResult).reason
  }
  function loadIfOld(sort: WeatherSort, index: number): Promise<void> | undefined {
    const slide = slides[sort]?.[index]
    const hour = $formatDateTimeS(now()).slice(0, 13)
    if (!slide || (slide.hours.length && !slide.hasFailed && slide.hour === hour)) return undefined
    return (slide.loading ??= loadSlide(slide, sort, hour))
  }
  /** Loads the weather of a slide and the next one, unless this has been done in the same hour. */
  const loadWeather = newestOnly(
    (sort: WeatherSort, index: number) => Promise.all([loadIfOld(sort, index), loadIfOld(sort, index + 1)]),
    () => {}
  )

  return { slides, loadPlaces, loadWeather, resetOwnSlides }
}
