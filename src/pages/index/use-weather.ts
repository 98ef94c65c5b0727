import { computed, ref, watch, type Ref } from 'vue'
import type { GridWeatherSubscribeInfo, MemberBasicInfo } from '../../api/member/member'
import { getTimelyWeather, type WeatherDetail } from '../../api/farm/weather'
import { getStorage } from '../../platform/storage'
import { state } from '../../store'
import { newestOnly } from '../../composables/newest-only'
import { locateByNetwork, weatherPlace } from '../../utils/farm/position'
import { ownPlace } from '../../utils/farm/weather'

/**
 * The weather of the member's field or, without a field, at the phone's position. It starts with the stored weather.
 * `place` always names the place that the shown weather belongs to.
 */
export function useWeather(userInfo: Ref<Partial<MemberBasicInfo>>) {
  const weather = ref<Partial<WeatherDetail> | ''>(getStorage('TodayWeather') ?? '')
  /** the field whose weather is shown */
  const shownField = ref<Partial<GridWeatherSubscribeInfo>>()
  const field = computed(() => {
    const grid = userInfo.value.GridWeatherSubscribeInfo
    return grid?.Longitude && grid.Latitude ? (grid as GridWeatherSubscribeInfo) : undefined
  })

  const load = newestOnly(
    async () => {
      const grid = field.value
      const { Data } = await getTimelyWeather({
        ...weatherPlace(),
        ...(grid && { Longitude: grid.Longitude, Latitude: grid.Latitude })
      })
      return { grid, detail: Data?.WeatherDetail ?? {} }
    },
    ({ grid, detail }) => {
      weather.value = detail
      shownField.value = grid
    }
  )

  async function loadWeather(): Promise<void> {
    if (field.value || (state.longitude && state.latitude)) await load()
  }

  /** Gets the approximate position from the IP address if no position is known. */
  async function locate(): Promise<void> {
    if (!state.longitude && !state.latitude) await locateByNetwork()
  }
  // The position can change later, when the phone has determined it.
  watch(
    () => `${state.longitude} ${state.latitude}`,
    () => {
      if (!field.value) void load()
    }
  )

  const place = computed(() => (shownField.value ? (shownField.value.GridName ?? '') : ownPlace()))

  /** `launch.ts` sets the weather at the phone's position, which must not replace that of a field. */
  const TodayWeather = computed({
    get: () => weather.value,
    set: detail => {
      if (!shownField.value) weather.value = detail
    }
  })
  return { TodayWeather, place, loadWeather, locate }
}
