/*
 * Holds the diary's floating buttons, its editing icons and two wide calculator banners, all
 * produced by makers at load time.
 */
import { green, orange, white } from '../draw'
import { float, line, wide, type Drawing } from '../makers'

/**
 * `icon_record` leaves its colour to the default in `float`, while `icon_microphone` overrides it
 * with orange.
 */
export default {
  icon_record: float('notebook-pen', '记日记'),
  icon_microphone: float('mic', '语音记', orange),
  icon_audio: line('mic', white),
  icon_append: line('circle-plus', '#666666'),
  icon_edit: line('square-pen', '#666666'),
  icon_delmax: line('trash', '#666666'),
  icon_search: line('search', '#666666'),
  computed_icon1: wide(702, 260, '农药计算器', '稀释、倍数、用量，一算就准', 'test-tube', green),
  computed_icon2: wide(702, 260, '肥料计算器', '氮磷钾配比，不多花一分钱', 'balance-scale', orange)
} satisfies Record<string, Drawing>
