import { getIpLocation, getRegeo, reportMemberLocation, reportTaskLocation } from '../src/api/location'
import { answer } from './host/answer'
import { perWorld } from './host/world'

/** A county town among vegetable fields; every position lies in one of these places. */
const places = [
  { at: [118.79, 36.86], ProvinceID: 370000, ProvinceName: '山东省', CityID: 370700, CityName: '潍坊市', CountyID: 370783, CountyName: '寿光市' },
  { at: [116.4, 39.91], ProvinceID: 110000, ProvinceName: '北京市', CityID: 110100, CityName: '北京市', CountyID: 110101, CountyName: '东城区' },
  { at: [108.95, 34.27], ProvinceID: 610000, ProvinceName: '陕西省', CityID: 610400, CityName: '咸阳市', CountyID: 610431, CountyName: '武功县' }
] as const

answer(getIpLocation, () => ({ Longitude: 118.79, Latitude: 36.86 }))

answer(getRegeo, ({ Longitude, Latitude }) => {
  const distance = ({ at }: (typeof places)[number]) => Math.hypot(at[0] - Number(Longitude), at[1] - Number(Latitude))
  const { at: _at, ...place } = places.reduce((nearest, candidate) => (distance(candidate) < distance(nearest) ? candidate : nearest))
  return { ...place, Address: `${place.ProvinceName}${place.CityName}${place.CountyName}` }
})

/** Who has let the app know where he is. */
export const located = perWorld(() => new Set([1001, 1002, 2001, 2002]))
answer(reportMemberLocation, () => {})
answer(reportTaskLocation, ({ Longitude }, { world, visitor }) => {
  if (visitor && Longitude) located(world).add(visitor.MemberID)
})
