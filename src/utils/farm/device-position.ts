import { reportMemberLocation, reportTaskLocation } from '../../api/member/location'
import { showModal } from '../../platform/dialogs'
import { getPermission, openPermissionSettings } from '../../platform/permissions'
import { getPosition } from '../../platform/position'
import { setState, setStates, state } from '../../store'
import { kilometresBetween } from './distance'
import { $getCoordinate, getWeather, getWeatherList, storedPosition } from './position'

/** A position from the device, with 6 decimals. */
interface LocationFix {
  longitude: string
  latitude: string
  /** The phone has moved, and this is the stored position now. */
  Iskilometers: boolean
}

/**
 * Finds out where the member is, as far as he allows it. `callback` receives a fix, or an empty record for a member
 * who has not allowed it (yet): he may get both, one after the other, and nothing when the phone finds no position.
 * With `mode` 0 or false he is not asked.
 */
export async function $getLocation(
  callback: (fix: Partial<LocationFix>) => void = () => {},
  mode?: 0 | false | 'task'
): Promise<void> {
  const mayAsk = mode !== 0 && mode !== false
  const permission = await getPermission('geolocation')
  const known = permission === 'authorized' && state.IsPositioning

  const told =
    permission !== 'authorized' && state.MemberID ? reportNoviceTaskLocation(false).then(() => callback({})) : undefined
  let fix: LocationFix | undefined
  if (permission === 'denied') {
    setState('IsPositioning', false)
    const wantsSettings =
      mayAsk && (await showModal({ title: '是否授权当前位置', content: '需要获取您的地理位置，是否前往设置修改？' }))
    if (wantsSettings) await openPermissionSettings('geolocation')
  } else if (mayAsk) fix = await locateAndRefresh()
  if (fix && !known) await reportNoviceTaskLocation(true)
  await told
  if (fix) callback(fix)
}

/** The novice task does without a report that fails. */
async function reportNoviceTaskLocation(isLocated: boolean): Promise<void> {
  await reportTaskLocation(isLocated ? storedPosition() : { Longitude: '', Latitude: '' }).catch(() => {})
}

/** One fix. The stored position, and what hangs on it, follows only a real move. */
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
      void getWeather()
      void getWeatherList()
      void reportMemberLocation(storedPosition())
    }
    await $getCoordinate().catch(() => {})
  }
  return { longitude, latitude, Iskilometers }
}
