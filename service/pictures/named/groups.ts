/*
 * Draws the group and consultation pictures: a header backdrop, action icons, floating buttons,
 * member add and remove slots, and the project logo.
 */
import { emoji, orange, sky, svg } from '../draw'
import { float, framed, ground, line, lit, type Drawing } from '../makers'

export default {
  mall_head_bg: ground(750, 480, ['#BFE8CB', '#E9F7ED', 'clear']),
  message_add: line('circle-plus'),
  apply_join: line('user-round-plus'),
  icon_service: line('message-circle-question-mark'),
  icon_join_group: line('users-round'),
  icon_service_add: line('circle-plus'),
  icon_service_class: line('list-filter'),
  speack_add_group: float('users-round', '申请入群'),
  fixed_seek: float('message-circle-plus', '发起咨询', orange),
  fixed_finish: float('circle-check-big', '结束咨询', orange),
  fixed_exchange: float('refresh-cw', '更换老师', sky),
  // Only a glyph is passed, so unlike the photo and video upload slots this frame is given no
  // caption.
  group_set_add: () => framed('plus'),
  group_set_del: () => framed('minus'),
  // Placed at 0, 0 with size 128, the image fills the whole 128 by 128 canvas; resize both
  // together to avoid a margin or cropping.
  project_logo: () => svg(128, 128, emoji('logo', 0, 0, 128)),
  consult_warn_01: lit('triangle-exclamation-point', orange)
} satisfies Record<string, Drawing>
