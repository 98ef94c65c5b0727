import { emoji, glyph, green, ink, sky, svg, teal, text, white } from '../draw'
import { art, disc, ground, line, lit, tile, type Drawing } from '../makers'

export default {
  day_bgimg: ground(
    750,
    1500,
    ['#3C9BEA', '#9BD3F7', '#E8F6FD'],
    '<circle cx="460" cy="150" r="84" fill="#fff" opacity=".14"/><circle cx="460" cy="150" r="50" fill="#FFE9A8" opacity=".8"/><g fill="#fff" opacity=".3"><ellipse cx="160" cy="330" rx="190" ry="42"/><ellipse cx="250" cy="296" rx="110" ry="46"/><ellipse cx="620" cy="440" rx="170" ry="36"/></g>'
  ),
  night_bgimg: ground(
    750,
    1500,
    ['#13254A', '#2C4A7C', '#6C87B5'],
    `<circle cx="450" cy="150" r="50" fill="#FFF3CF"/><circle cx="430" cy="138" r="46" fill="#162A51"/><g fill="#fff" opacity=".8">${[
      [90, 120],
      [210, 60],
      [330, 190],
      [450, 90],
      [560, 320],
      [130, 320],
      [700, 60],
      [400, 360]
    ]
      .map(([x, y], index) => `<circle cx="${x}" cy="${y}" r="${2 + (index % 3)}"/>`)
      .join('')}</g>`
  ),
  weather_bgimg: ground(
    702,
    320,
    ['#3C9BEA', '#86CBF6'],
    '<circle cx="600" cy="60" r="110" fill="#fff" opacity=".14"/><g fill="#fff" opacity=".22"><ellipse cx="520" cy="290" rx="210" ry="60"/><ellipse cx="120" cy="310" rx="190" ry="44"/></g>'
  ),
  weather_guide: () =>
    svg(
      500,
      250,
      `<rect x="388" y="190" width="112" height="60" rx="30" fill="${green}"/><circle cx="470" cy="220" r="25" fill="#fff"/><rect x="3" y="3" width="494" height="144" rx="24" fill="#fff" stroke="${green}" stroke-width="4"/><path fill="#fff" stroke="${green}" stroke-width="4" d="M392 145l32 38l24-38"/><path fill="#fff" d="M390 136h64v11h-64z"/>${emoji('backhand-index-pointing-down', 24, 36, 78)}${text('打开开关', 118, 66, 34, ink, 'start', 800)}${text('极端天气会第一时间提醒您', 118, 110, 28, '#666', 'start', 400)}`
    ),
  icon_img_prompt: () =>
    svg(
      420,
      260,
      `${glyph('move-horizontal', 110, 0, 200, white, 'none', 1)}${emoji('backhand-index-pointing-up', 160, 90, 110)}${text('左右滑动，切换地点', 210, 244, 34)}`
    ),
  icon_add_weather: line('circle-plus', green),
  icon_manage_weather: line('list', green, 2.4),
  icon_weather_sunrise: line('sunrise', white),
  icon_weather_sunset: line('sunset', white),
  icon_weather_wind: disc('wind', teal),
  icon_weather_humidity: disc('droplets', sky),
  icon_weather_rain: disc('cloud-rain', '#5B74E0'),
  weather_warn_icon: line('triangle-exclamation-point', white),
  icon_extreme: lit('siren', '#FF4A4A'),
  icon_customized: lit('bell-ring', '#F18E02'),
  icon_read: line('mail-check', '#666666'),
  icon_screen: line('funnel', '#666666'),
  icon_high_temperature: line('thermometer-sun', white),
  icon_low_temperature: line('thermometer-snowflake', white),
  icon_lower_temperature: line('trending-down', white),
  icon_precipitation: line('cloud-rain-wind', white),
  icon_strong_wind: line('wind', white),
  icon_Lianyin: line('cloudy', white),
  weather_sunny: art('sun'),
  weather_clear_night: art('crescent-moon'),
  weather_partly_cloudy: art('sun-behind-cloud'),
  weather_cloudy: art('sun-behind-large-cloud'),
  weather_overcast: art('cloud'),
  weather_shower: art('sun-behind-rain-cloud'),
  weather_rain: art('cloud-with-rain'),
  weather_heavy_rain: art('umbrella-with-rain-drops'),
  weather_thunder: art('cloud-with-lightning-and-rain'),
  weather_snow: art('cloud-with-snow'),
  weather_fog: art('fog'),
  weather_wind: art('wind-face'),
  weather_hail: art('snowflake'),
  weather_sand: art('tornado'),
  // dark, because the screens colour them white
  warning_rainstorm: line('cloud-rain-wind'),
  warning_thunder: line('cloud-lightning'),
  warning_gale: line('wind'),
  warning_heat: line('thermometer-sun'),
  warning_cold: line('thermometer-snowflake'),
  warning_frost: line('snowflake'),
  warning_hail: line('cloud-hail'),
  warning_snow: line('cloud-snow'),
  warning_fog: line('cloud-fog'),
  warning_typhoon: line('tornado'),
  warning_drought: line('sun'),
  warning_custom_heat: tile('thermometer-sun', '#F69666'),
  warning_custom_cold: tile('thermometer-snowflake', '#5BC7AA'),
  warning_custom_drop: tile('trending-down', '#5EACD7'),
  warning_custom_rain: tile('cloud-rain-wind', '#83BE60'),
  warning_custom_wind: tile('wind', '#D8AF6C'),
  warning_custom_overcast: tile('cloudy', '#8F9FAC')
} satisfies Record<string, Drawing>
