/*
 * Collects the artwork for a photo-gathering campaign: the page backdrop, help-video covers,
 * shooting advice, and buttons. Every entry is a maker result computed when the module loads, so
 * nothing here is redrawn by this table itself.
 */
import { green, orange, red } from '../draw'
import { advice, art, button, disc, videoCover, ground, line, stamp, type Drawing } from '../makers'

/**
 * Argument order matters in `advice`: the first caption gives the recommended way and the last the
 * mistake, with the two picture names in the same order, as in `tomato-8` for good light and
 * `rain-2` for rainy weather.
 */
export default {
  gather_bgimg: ground(750, 1500, ['#12A594', '#8ED9C9', '#F2FAF8']),
  ask_video_img1: videoCover('disease-1', '怎样上传病虫害照片'),
  ask_video_img2: videoCover('pest-2', '怎样拍病虫害'),
  ask_video_img3: videoCover('disease-3', '怎样接采集任务'),
  takephoto_ask_img1: advice('垫白板拍病斑', ['specimen-2', 'seedling-3'], '看不清病斑'),
  takephoto_ask_img2: advice('光线充足', ['tomato-8', 'rain-2'], '阴雨天拍'),
  takephoto_ask_img3: advice('近拍用微距', ['wheat-1', 'field-2'], '远景用微距'),
  takephoto_ask_img4: advice('只拍作物', ['cucumber-1', 'farmer-1'], '拍到人'),
  shot_ask: line('camera', '#666666'),
  icon_hourglass: art('hourglass-not-done'),
  icon_reject: disc('x', red),
  campaign_join: button('立即参加', orange),
  campaign_receive: button('立即领取', orange),
  campaign_progress: button('查看进度', green),
  campaign_example: button('看看怎样才合格', '#12A594'),
  shirt_receive_yet: stamp('已领取', orange)
} satisfies Record<string, Drawing>
