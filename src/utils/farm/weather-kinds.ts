import type { IndividualSubscribeDetail, IndividualWeatherConfig, KindKey } from '../../api/farm/own-weather'

export interface WeatherKind {
  key: KindKey
  label: string
  colour: string
  icon: string
  describe: (config: IndividualWeatherConfig) => string
  /** text before the threshold; only for kinds whose threshold is chosen in a picker */
  than?: string
  unit?: string
  /** the selectable degrees, and the preselected one */
  degrees?: { from: number; to: number; start: number }
}

/** The kinds of weather for which a member can set up warnings of his own. */
export const weatherKinds: WeatherKind[] = [
  {
    key: 'Precipitation',
    label: '降水',
    colour: '#83BE60',
    icon: 'icon_precipitation.png',
    describe: () => '降水指未来天气降雨/雪的大小'
  },
  {
    key: 'HighTemperature',
    label: '高温',
    colour: '#F69666',
    icon: 'icon_high_temperature.png',
    describe: () => '高温指未来天气达到的最高温度',
    than: '高于',
    unit: '℃',
    degrees: { from: -50, to: 50, start: 30 }
  },
  {
    key: 'LowTemperature',
    label: '低温',
    colour: '#5BC7AA',
    icon: 'icon_low_temperature.png',
    describe: () => '低温指未来天气达到的最低温度',
    than: '低于',
    unit: '℃',
    degrees: { from: -50, to: 50, start: 0 }
  },
  {
    key: 'DropTemperature',
    label: '降温',
    colour: '#5EACD7',
    icon: 'icon_lower_temperature.png',
    describe: ({ DropTemperature }) => `降温指未来${DropTemperature.StatHours ?? ''}小时的最大降温幅度`,
    than: '超过',
    unit: '℃',
    degrees: { from: 1, to: 50, start: 1 }
  },
  {
    key: 'StrongWind',
    label: '大风',
    colour: '#D8AF6C',
    icon: 'icon_strong_wind.png',
    describe: () => '大风指未来天气的风力大小',
    than: '大于',
    unit: '级'
  },
  {
    key: 'PersistentOvercast',
    label: '连阴',
    colour: '#8F9FAC',
    icon: 'icon_Lianyin.png',
    describe: ({ PersistentOvercast }) => `连阴指未来${PersistentOvercast.StatDays ?? ''}天连续阴天`
  }
]

/** Returns the settings of a new field: all warnings are off. */
export const kindsOff = () =>
  Object.fromEntries(
    weatherKinds.map(({ key }) => [
      key,
      {
        IndividualSubscribeStatusID: '2',
        ...(key !== 'PersistentOvercast' && { ThresholdValue: '' }),
        ForecastRangeID: ''
      }
    ])
  ) as IndividualSubscribeDetail

const choices = (values: string[]) => values.map((Value, index) => ({ Key: String(index + 1), Value }))
const days = (...counts: number[]) => counts.map(count => ({ Key: String(count), Value: `未来${count}天` }))
/** The selectable values until the service's list has been loaded. */
export const builtInConfig = (): IndividualWeatherConfig => ({
  Precipitation: { Threshold: choices(['小雨/雪', '中雨/雪', '大雨/雪', '暴雨/雪']), ForecastRange: days(1, 2, 3) },
  HighTemperature: { ForecastRange: days(1, 2, 3) },
  LowTemperature: { ForecastRange: days(1, 2, 3) },
  DropTemperature: { StatHours: '', ForecastRange: days(1, 2, 3) },
  StrongWind: {
    Threshold: choices([
      '【1级】软风/烟示风向',
      '【2级】轻风/感觉有风',
      '【3级】微风/旌旗展开',
      '【4级】和风/吹起尘士',
      '【5级】劲风/小树摇摆',
      '【6级】强风/电线有声',
      '【7级】疾风/步行困难',
      '【8级】大风/折毁树枝',
      '【9级】烈风/小损房屋',
      '【10级】狂风/拔起树木',
      '【11级】暴风/损毁重大',
      '【12级】飓风 / 摧毁极大'
    ]),
    ForecastRange: days(1, 2, 3)
  },
  PersistentOvercast: { StatDays: '', ForecastRange: days(3, 5, 7) }
})
