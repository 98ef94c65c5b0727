import { reportMemberLocation, reportTaskLocation } from '../../api/member/location'
import { showModal } from '../../platform/dialogs'
import { getPermission, openPermissionSettings } from '../../platform/permissions'
import { getPosition } from '../../platform/position'
import { quietly } from '../../request'
import { setState, setStates, state } from '../../store'
import { kilometresBetween } from './distance'
import { $getCoordinate, getWeather, getWeatherList, storedPosition } from './position'

/** A position from the device, with 6 decimals. */
interface LocationFix {
  longitude: string
  latitude: string
  /** the phone has moved by more than 500 m, and the stored position has been updated */
  Iskilometers: boolean
}

/**
 * Finds the position of the phone. `callback` receives it, or an empty record if a member has not allowed it (yet). It
 * may be called with both, one after the other, or not at all if the phone finds no position. With `mode` 0 or false
 * the position is not read, and the user is not asked.
 */
export async function $getLocation(
  callback: (fix: Partial<LocationFix>) => void = () => {},
  mode?: 0 | false | 'task'
): Promise<void> {
  const mayAsk = mode !== 0 && mode !== false
  const permission = await getPermission('geolocation')
  const wasLocated = permission === 'authorized' && state.IsPositioning

  const reported =
    permission !== 'authorized' && state.MemberID ? reportNoviceTaskLocation(false).then(() => callback({})) : undefined
  let fix: LocationFix | undefined
  if (permission === 'denied') {
    setState('IsPositioning', false)
    const wantsSettings =
      mayAsk && (await showModal({ title: '是否授权当前位置', content: '需要获取您的地理位置，是否前往设置修改？' }))
    if (wantsSettings) await openPermissionSettings('geolocation')
  } else if (mayAsk) fix = await locateAndRefresh()
  if (fix && !wasLocated) await reportNoviceTaskLocation(true)
  await reported
  if (fix) callback(fix)
}

/** Reports the position for the novice task. Errors are ignored. */
async function reportNoviceTaskLocation(isLocated: boolean): Promise<void> {
  const place = isLocated ? storedPosition() : { Longitude: '', Latitude: '' }
  await quietly(() => reportTaskLocation(place)).catch(() => {})
}

/** Reads the position. Updates the stored position and the data that depend on it only if the phone has really moved. */
async function locateAndRefresh(): Promise<LocationFix | undefined> {
  const found = await getPosition().catch(() => undefined)
  if (!found) return undefined
  const [longitude, latitude] = [found.longitude.toFixed(6), found.latitude.toFixed(6)]
  const distance = kilometresBetween(
    [Number(state.longitude), Number(state.latitude)],
    [Number(longitude), Number(latitude)]
  )
  const Iskilometers = distance > 0.5
  if (!state.IsPositioning) setState('IsPositioning', true)
  if (Iskilometers) {
    setStates({ longitude, latitude })
    if (distance > 3) {
      void quietly(getWeather)
      void quietly(getWeatherList)
      void quietly(() => reportMemberLocation(storedPosition()))
    }
    await quietly($getCoordinate).catch(() => {})
  }
  return { longitude, latitude, Iskilometers }
}
