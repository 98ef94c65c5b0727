import { areaList } from '@vant/area-data'

/** Every province with its cities and their counties. */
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

/** What an address can name: every county, and 东莞市, which has none. */
export const counties = regions.flatMap(province =>
  province.sub.flatMap(city => (city.sub.length ? city.sub : [city]).map(county => ({ province, city, county })))
)
/** The code of the county of a form, or of its city if that has no counties; 0 while it names neither. */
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
/** Tibet and Xinjiang lie beyond the carriers. */
export const isReached = (place: Place) => ![540000, 650000].includes(provinceOf(place))

/** A county, or a city without counties, with its city and its province, as records name them. */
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
