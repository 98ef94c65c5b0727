import type { GridWeatherSubscribeDetail } from '../../api/farm/own-weather'
import { isOn, type WeatherDetail } from '../../api/farm/weather'
import { state } from '../../store'

/** Returns the lowest and highest temperature. */
export const temperatureRange = ({ MinTemperatureText, MaxTemperatureText }: Partial<WeatherDetail>) =>
  (MinTemperatureText ? `${MinTemperatureText} ~ ` : '') + (MaxTemperatureText ?? '')

export function weatherLine(detail: Partial<WeatherDetail>): string {
  const temperatures = temperatureRange(detail)
  return temperatures && `${temperatures} / ${detail.WindDirection ?? ''}${detail.WindScaleText ?? ''}`
}

/** Returns the name of the place where the user is. */
export function ownPlace(): string {
  const { Address = '', CityName = '', CountyName = '' } = state.PositionData ?? {}
  return state.MemberID && state.IsPositioning ? Address : CityName + CountyName
}

export const periodText = ({ StartMonth = '', EndMonth = '', IsNextYear }: Partial<GridWeatherSubscribeDetail>) =>
  `当年${StartMonth}月 - ${isOn(IsNextYear) ? '次年' : '当年'}${EndMonth}月`

/** Shows a changed setting at once, and the previous one again if the request fails. */
export async function changeSetting<Value>(
  show: (value: Value) => void,
  value: Value,
  previous: Value,
  sent: Promise<unknown>
): Promise<void> {
  show(value)
  await sent.catch(error => {
    show(previous)
    throw error
  })
}

/** A function that the weather page exposes: the list of places calls it with the chosen place. */
export interface PicksPlace {
  pointIndex: (GridWeatherSubscribeID: number | string) => void
}
