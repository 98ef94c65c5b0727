import { keepAnswer, withPurpose } from './permissions'
import { loadPhone } from './phone'

/** Returns the phone's position, converted from WGS-84 to GCJ-02, the coordinates of Chinese maps. */
export async function getPosition(): Promise<{ longitude: number; latitude: number }> {
  const { coords } = await locate({ enableHighAccuracy: true, timeout: 5000 }).catch(
    (error: GeolocationPositionError) => {
      if (error.code === error.PERMISSION_DENIED) keepAnswer('geolocation', 'denied')
      if (error.code !== error.TIMEOUT) throw error
      // Indoors an exact position often takes too long: accept a rough one.
      return locate({ timeout: 10000, maximumAge: 600000 })
    }
  )
  const { default: gcoord } = await import('gcoord')
  const [longitude, latitude] = gcoord.transform<[number, number]>(
    [coords.longitude, coords.latitude],
    gcoord.WGS84,
    gcoord.GCJ02
  )
  return { longitude, latitude }
}

async function locate(options: PositionOptions) {
  const phone = await loadPhone?.()
  if (phone?.locate) return phone.locate(options)
  return withPurpose(
    'position',
    new Promise<GeolocationPosition>((resolve, reject) =>
      navigator.geolocation.getCurrentPosition(resolve, reject, options)
    )
  )
}
