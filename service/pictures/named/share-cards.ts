import { green, leaf, orange, sky, teal } from '../draw'
import { wide, type Drawing } from '../makers'

export default {
  index_share_bg: wide(500, 400, 'Verdaqo', '种地有问题，专家来帮您', 'man-farmer-light', green),
  app_share_agricultural: wide(500, 400, '农技分享', '看农友怎么种', 'seedling', leaf),
  app_share_collect: wide(500, 400, '照片采集', '拍病虫害，领礼品', 'camera-with-flash', teal),
  app_share_group: wide(500, 400, '邀您入群', '农友在一起，种地有人帮', 'busts-in-silhouette', sky),
  app_share_plan: wide(500, 400, '名师计划', '把经验教给更多农友', 'man-teacher-light', orange),
  app_share_weather: wide(500, 400, '田间天气', '精确到5公里的预报', 'sun-behind-rain-cloud', sky)
} satisfies Record<string, Drawing>
