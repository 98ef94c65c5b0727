import { green, orange, red, sky, teal, white } from '../draw'
import { disc, ground, line, lit, tile, wide, type Drawing } from '../makers'

export default {
  index_diary: wide(224, 168, '种植日记', '天天记一笔', 'notebook-with-decorative-cover', green),
  index_service: wide(224, 168, '专家咨询', '免费一对一', 'man-teacher-light', orange),
  index_group: wide(224, 168, '交流群', '农友在一起', 'speech-balloon', sky),
  index_collect_banner: wide(702, 160, '病虫害照片采集', '拍照片，助科研，领礼品', 'camera-with-flash', teal),
  index_mall: ground(702, 480, ['#FFF3E4', '#FFFFFF']),
  index_swiper1: wide(654, 220, '满额送好礼', '赠品任你挑，多买多送', 'wrapped-gift', red),
  index_swiper2: wide(654, 220, '农资商城', '正品直达，送到村口', 'shopping-bags', orange),
  index_about: tile('info', sky),
  index_bulletin: tile('megaphone', orange),
  index_invitation_icon: tile('user-round-plus', red),
  index_pesticide: tile('calculator', green),
  icon_early_warning: lit('siren', red),
  icon_home_sunrise: line('sunrise', orange),
  icon_home_sunset: line('sunset', '#E4673A'),
  icon_online: disc('headset'),
  icon_Notonline: disc('headset', '#B5BABF'),
  collect_popup: wide(600, 760, '诚邀您拍病虫害', '传照片，领专属礼品', 'selfie', teal),
  collect_popup_close: line('circle-x', white, 1.5)
} satisfies Record<string, Drawing>
