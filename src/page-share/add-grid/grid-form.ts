import type { GridForm } from '../../api/farm/own-weather'
import { isOn } from '../../api/farm/weather'
import { kindsOff, weatherKinds } from '../../utils/farm/weather-kinds'

export const newGrid = (): GridForm => ({
  GridName: '',
  ProvinceID: 0,
  CityID: 0,
  CountyID: 0,
  Location: '',
  StartMonth: '10',
  EndMonth: '10',
  IsNextYear: 0,
  GridWeatherSubscribeStatusID: '1',
  IsSubscribeExtreme: '1',
  IsSubscribeIndividual: '1',
  ...kindsOff()
})

/** Returns a message if the name, place or period is missing, or if the name is too long. */
export function missingInGrid({ GridName, CityID, Location, StartMonth, EndMonth }: GridForm): string {
  if (!GridName) return '请输入网格名称'
  if (GridName.length > 14) return '网格名称最大限制14个字'
  // Some cities have no counties.
  if (!Number(CityID)) return '请选择网格位置'
  if (!Location) return '请输入详细地址'
  return StartMonth || EndMonth ? '' : '请设置订阅周期'
}

/** Returns a message if a warning that is switched on is incomplete. */
export function missingInKinds(form: GridForm): string {
  for (const { key, label } of weatherKinds) {
    const { IndividualSubscribeStatusID, ThresholdValue, ForecastRangeID } = form[key]
    if (!isOn(IndividualSubscribeStatusID)) continue
    if (key !== 'PersistentOvercast' && String(ThresholdValue ?? '') === '') return `请选择${label}触发条件`
    if (!Number(ForecastRangeID)) return `请选择${label}预测范围`
  }
  return ''
}
