import { getIpLocation, getRegeo, reportMemberLocation, reportTaskLocation } from '../../src/api/member/location'
import { placeOf } from '../content/regions'
import { answer } from '../host/answer'
import { perWorld } from '../host/world'

/** A county town among vegetable fields; every position lies in one of these places. */
const places = [
  { longitude: 118.79, latitude: 36.86, CountyID: 370783 },
  { longitude: 116.4, latitude: 39.91, CountyID: 110101 },
  { longitude: 108.95, latitude: 34.27, CountyID: 610431 }
]

answer(getIpLocation, () => ({ Longitude: 118.79, Latitude: 36.86 }))

answer(getRegeo, ({ Longitude, Latitude }) => {
  const distance = ({ longitude, latitude }: (typeof places)[number]) =>
    Math.hypot(longitude - Number(Longitude), latitude - Number(Latitude))
  const place = placeOf(
    places.reduce((nearest, candidate) => (distance(candidate) < distance(nearest) ? candidate : nearest)).CountyID
  )
  return { ...place, Address: `${place.ProvinceName}${place.CityName}${place.CountyName}` }
})

/** Who has let the app know where he is. */
export const located = perWorld(() => new Set([1001, 1002, 2001, 2002]))
answer(reportMemberLocation, () => {})
answer(reportTaskLocation, ({ Longitude }, { world, visitor }) => {
  if (visitor && Longitude) located(world).add(visitor.MemberID)
})
