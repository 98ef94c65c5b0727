import { emoji, glyph, gold, green, grey, red, svg, text, white } from '../draw'
import { full, ground, line, type Drawing } from '../makers'

export default {
  audio_bgimg: ground(
    750,
    1500,
    ['#12603A', '#0B2F22'],
    '<circle cx="375" cy="520" r="330" fill="#fff" opacity=".04"/><circle cx="375" cy="520" r="470" fill="#fff" opacity=".03"/>'
  ),
  audio_icon: () =>
    svg(
      240,
      200,
      `<ellipse cx="120" cy="178" rx="84" ry="12" fill="#CDEBD6"/>${emoji('headphone', 50, 24, 140)}${emoji('musical-notes', 176, 10, 50)}`
    ),
  audio_icon_inlet: line('headphones', white),
  audio_speed_icon: line('gauge', white),
  preview_icon_like: line('heart', white),
  preview_icon_like1: full('heart', red),
  preview_icon_col: line('star', white),
  preview_icon_col1: full('star', gold),
  audio_circulate: line('repeat-1', white),
  audio_sort: line('repeat', white),
  audio_refund: line('rotate-ccw', white),
  audio_advance: line('rotate-cw', white),
  audio_num: () => svg(48, 48, text('15', 24, 34, 28)),
  audio_start: () =>
    svg(96, 96, `<circle cx="48" cy="48" r="46" fill="#fff"/>${glyph('play', 28, 25, 46, green, green)}`),
  audio_suspend: () =>
    svg(96, 96, `<circle cx="48" cy="48" r="46" fill="#fff"/>${glyph('pause', 25, 25, 46, green, green)}`),
  audio_list: line('list-music', white),
  audio_time_list: line('clock', grey),
  audio_like_list: line('thumbs-up', grey),
  audio_collect_list: line('star', grey),
  audio_list_icon: () =>
    svg(
      96,
      96,
      `<circle cx="48" cy="48" r="45" fill="#000" opacity=".45"/><circle cx="48" cy="48" r="44" fill="none" stroke="#fff" stroke-width="4"/>${glyph('play', 29, 26, 44, white, white)}`
    )
} satisfies Record<string, Drawing>
