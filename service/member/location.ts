import { getIpLocation, getRegeo, reportMemberLocation, reportTaskLocation } from '../../src/api/member/location'
import { placeOf, regions } from '../content/regions'
import { answer } from '../host/answer'
import { perWorld } from '../host/world'

/** Cities and counties with their longitude and latitude. A position belongs to the nearest one. */
const table = `
  北京市 116.41 39.90  天津市 117.20 39.13  石家庄市 114.51 38.04  唐山市 118.18 39.63  邯郸市 114.54 36.63
  承德市 117.96 40.95  张家口市 114.89 40.77  沧州市 116.84 38.30  太原市 112.55 37.87  大同市 113.30 40.08
  运城市 111.01 35.03  长治市 113.12 36.20  呼和浩特市 111.75 40.84  巴彦淖尔市 107.39 40.74  赤峰市 118.89 42.26
  通辽市 122.24 43.65  呼伦贝尔市 119.77 49.21  沈阳市 123.43 41.80  大连市 121.61 38.91  锦州市 121.13 41.10
  长春市 125.32 43.82  白城市 122.84 45.62  延边朝鲜族自治州 129.51 42.90  哈尔滨市 126.53 45.80
  齐齐哈尔市 123.92 47.35  佳木斯市 130.32 46.80  上海市 121.47 31.23  南京市 118.80 32.06  徐州市 117.28 34.20
  苏州市 120.58 31.30  盐城市 120.16 33.35  杭州市 120.16 30.27  金华市 119.65 29.08  温州市 120.70 28.00
  合肥市 117.23 31.82  阜阳市 115.81 32.89  黄山市 118.34 29.71  福州市 119.30 26.07  厦门市 118.09 24.48
  南昌市 115.86 28.68  赣州市 114.93 25.83  济南市 117.12 36.65  青岛市 120.38 36.07  烟台市 121.45 37.46
  寿光市 118.79 36.86  安丘市 119.22 36.48  青州市 118.48 36.69  莱阳市 120.71 36.98  临沂市 118.36 35.10  菏泽市 115.48 35.23  郑州市 113.62 34.75  安阳市 114.39 36.10
  商丘市 115.66 34.41  南阳市 112.53 32.99  信阳市 114.09 32.15  武汉市 114.31 30.59  宜昌市 111.29 30.69
  襄阳市 112.12 32.01  长沙市 112.94 28.23  常德市 111.70 29.03  衡阳市 112.57 26.89  怀化市 110.00 27.57
  广州市 113.26 23.13  韶关市 113.60 24.81  汕头市 116.68 23.35  湛江市 110.36 21.27  南宁市 108.37 22.82
  桂林市 110.29 25.27  百色市 106.62 23.90  海口市 110.20 20.04  三亚市 109.51 18.25  重庆市 106.55 29.56
  万州区 108.41 30.81  成都市 104.07 30.57  达州市 107.47 31.21  宜宾市 104.64 28.75  甘孜藏族自治州 101.96 30.05
  凉山彝族自治州 102.27 27.88  贵阳市 106.63 26.65  遵义市 106.93 27.73  昆明市 102.83 24.88  昭通市 103.72 27.34
  大理白族自治州 100.27 25.61  拉萨市 91.12 29.65  昌都市 97.17 31.14  日喀则市 88.88 29.27  西安市 108.94 34.34
  武功县 108.20 34.26  汉中市 107.02 33.07  榆林市 109.73 38.29  兰州市 103.83 36.06  天水市 105.72 34.58
  庆阳市 107.64 35.71  酒泉市 98.49 39.73  西宁市 101.78 36.62  海西蒙古族藏族自治州 97.37 37.37  银川市 106.23 38.49
  乌鲁木齐市 87.62 43.83  哈密市 93.51 42.82  喀什地区 75.99 39.47  和田地区 79.92 37.11  伊犁哈萨克自治州 81.32 43.92
`
const cities = regions.flatMap(({ sub }) => sub)
const places = [...table.matchAll(/(\S+) ([\d.]+) ([\d.]+)/g)].map(([, name, longitude, latitude]) => ({
  longitude: Number(longitude),
  latitude: Number(latitude),
  county:
    cities.find(city => city.name === name)?.sub[0] ??
    cities.flatMap(({ sub }) => sub).find(county => county.name === name)!
}))

answer(getIpLocation, () => ({ Longitude: 118.79, Latitude: 36.86 }))

/** The code of the county in which a position lies. */
export function countyAt({ Longitude, Latitude }: { Longitude: number | string; Latitude: number | string }): number {
  const distance = ({ longitude, latitude }: (typeof places)[number]) =>
    Math.hypot(longitude - Number(Longitude), latitude - Number(Latitude))
  return places.reduce((best, next) => (distance(next) < distance(best) ? next : best)).county.code
}
/** The position of a county. If the table lacks it, that of another one in its city or province. */
export function positionOf(CountyID: number) {
  const { longitude, latitude } = [1, 100, 10000, 1000000]
    .map(area => places.find(({ county }) => Math.floor(county.code / area) === Math.floor(CountyID / area)))
    .find(Boolean)!
  return { Longitude: longitude.toFixed(6), Latitude: latitude.toFixed(6) }
}

answer(getRegeo, position => {
  const place = placeOf(countyAt(position))
  return { ...place, Address: `${place.ProvinceName}${place.CityName}${place.CountyName}` }
})

/** Members who have allowed the app to use their position. */
export const positionSharers = perWorld(() => new Set([1001, 1002, 2001, 2002]))
answer(reportMemberLocation, () => {})
answer(reportTaskLocation, ({ Longitude }, { world, visitor }) => {
  if (visitor && Longitude) positionSharers(world).add(visitor.MemberID)
})
