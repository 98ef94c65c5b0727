import { areaList } from '@vant/area-data'

/** A province, city or county. `sub` holds the cities of a province and the counties of a city. */
interface Region {
  code: number
  name: string
  sub: Region[]
}

// The first two digits of a county's code are its province, the first four its city.
const regionsOf = (
  list: Record<string, string>,
  digits: number,
  begin = '',
  sub: (code: string) => Region[] = () => []
): Region[] =>
  Object.entries(list)
    .filter(([code]) => code.startsWith(begin))
    .map(([code, name]) => ({ code: Number(code), name, sub: sub(code.slice(0, digits)) }))

export const regions: Region[] = regionsOf(areaList.province_list, 2, '', province =>
  regionsOf(areaList.city_list, 4, province, city => (city === '4419' ? [] : regionsOf(areaList.county_list, 6, city)))
)

/** The places that an address can name: every county, and 东莞市, which has no counties. */
export const counties = regions.flatMap(province =>
  province.sub.flatMap(city => (city.sub.length ? city.sub : [city]).map(county => ({ province, city, county })))
)
/** Returns the code of the county in a form, or of the city if that has no counties. Returns 0 if neither is chosen. */
export function countyOf({ CityID, CountyID }: { CityID?: number | string; CountyID?: number | string }): number {
  const code = Number(CountyID) || Number(CityID)
  return counties.some(({ county }) => county.code === code) ? code : 0
}

/** The name of a province, city or county; empty for 0. */
export const regionName = (code: number): string =>
  areaList.province_list[code] ?? areaList.city_list[code] ?? areaList.county_list[code] ?? ''

interface Place {
  ProvinceID?: number | string
  CountyID?: number | string
}
export const provinceOf = ({ ProvinceID, CountyID }: Place) =>
  Number(ProvinceID) || Math.floor(Number(CountyID || 0) / 10000) * 10000
/** Parcels are not delivered to Tibet and Xinjiang. */
export const isReached = (place: Place) => ![540000, 650000].includes(provinceOf(place))

/** Returns the ids and names of a county, its city and its province. A city without counties has `CountyID` 0. */
export function placeOf(code: number) {
  const [ProvinceID, CityID, CountyID] = [code - (code % 10000), code - (code % 100), code % 100 ? code : 0]
  return {
    ProvinceID,
    ProvinceName: regionName(ProvinceID),
    CityID,
    CityName: regionName(CityID),
    CountyID,
    CountyName: regionName(CountyID)
  }
}
