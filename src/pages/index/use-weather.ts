import { computed, ref, watch, type Ref } from 'vue'
import type { GridWeatherSubscribeInfo, MemberBasicInfo } from '../../api/member/member'
import { getTimelyWeather, type WeatherDetail } from '../../api/farm/weather'
import { getStorage } from '../../platform/storage'
import { state } from '../../store'
import { newestOnly } from '../../composables/reading'
import { locateByNetwork, weatherPlace } from '../../utils/farm/position'
import { ownPlace } from '../../utils/farm/weather'

/**
 * The weather of the member's field or, while he has named none, of where he is. It begins with what the phone has
 * stored, and always stands under the name of its own place.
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

  /** Where the network says the phone is, as long as nothing better is known. */
  async function locate(): Promise<void> {
    if (!state.longitude && !state.latitude) await locateByNetwork()
  }
  // The phone may find him elsewhere later.
  watch(
    () => `${state.longitude} ${state.latitude}`,
    () => {
      if (!field.value) void load()
    }
  )

  const place = computed(() => (shownField.value ? (shownField.value.GridName ?? '') : ownPlace()))

  /** The start of the app hands over the weather of the phone's place, which does not replace that of a field. */
  const TodayWeather = computed({
    get: () => weather.value,
    set: detail => {
      if (!shownField.value) weather.value = detail
    }
  })
  return { TodayWeather, place, loadWeather, locate }
}
