/*
 * Supplies the pictures for after-sales requests: upload slots, progress states, return and
 * exchange icons, and status tags. Most come straight from a shared maker, with colour carrying
 * the state, and the upload slots and video placeholder are functions that draw when called.
 */
import { glyph, green, grey, orange, red, sky, svg, white } from '../draw'
import { art, disc, framed, line, lit, tag, tile, type Drawing } from '../makers'

/**
 * `aftersale-step` needs its quotes because a hyphen is not allowed in a bare key. In
 * `upload_mp4_img` the play glyph starts at x 60 and is 44 wide, so its middle falls at 82,
 * slightly right of the circle's centre at 80.
 */
export default {
  add_picture: () => framed('camera', '添加图片'),
  add_video: () => framed('video', '添加视频'),
  upload_mp4_img: () =>
    svg(
      160,
      160,
      `<rect width="160" height="160" rx="12" fill="#2B3036"/><circle cx="80" cy="80" r="34" fill="#fff" opacity=".25"/>${glyph('play', 60, 58, 44, white, white)}`
    ),
  pages_delete_img: disc('x', red),
  'aftersale-step': disc('check', green),
  afterservice_order_wait: lit('clock', '#FF6A1F'),
  afterservice_order_finish: lit('circle-check', '#40A271'),
  afterservice_order_cancel: lit('circle-x', '#888888'),
  sale_return: lit('package-minus', orange),
  sale_exchange: line('repeat', green),
  personal_return_good: tile('undo-2', orange),
  personal_exchange_good: tile('repeat', green),
  experience_status_icon: tag('体验中', green),
  feedback_status_icon: tag('已反馈', sky),
  refund_status_icon: tag('已退款', orange),
  timeout_status_icon: tag('已超期', grey),
  smiling_face_icon: art('smiling-face-with-smiling-eyes'),
  crying_face_icon: art('crying-face')
} satisfies Record<string, Drawing>
