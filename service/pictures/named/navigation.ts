import { emoji, glyph, green, grey, ink, svg, text, white } from '../draw'
import { corner, float, guide, line, lit, type Drawing } from '../makers'

export default {
  goback: line('chevron-left'),
  goback_white: line('chevron-left', white),
  go_index: line('house'),
  head_more: line('ellipsis', ink, 2.5),
  head_more_white: line('ellipsis', white, 2.5),
  head_share: line('share-2'),
  right_link_bg: () =>
    svg(
      240,
      560,
      '<path fill="#000" opacity=".08" d="M16 24h208a16 16 0 0 1 16 16v504a16 16 0 0 1-16 16H16a16 16 0 0 1-16-16V40a16 16 0 0 1 16-16"/><path fill="#fff" d="M18 18h160l14-18l14 18h16a16 16 0 0 1 16 16v506a16 16 0 0 1-16 16H18a16 16 0 0 1-16-16V34a16 16 0 0 1 16-16"/>',
      'none'
    ),
  back_consult: float('message-circle-reply', '返回咨询'),
  back_chatgroup: float('reply', '返回群聊'),
  tabbar_home: line('house', grey),
  tabbar_home_check: lit('house'),
  tabbar_share: line('sprout', grey),
  tabbar_share_check: lit('sprout'),
  tabbar_message: line('message-circle-more', grey),
  tabbar_message_check: lit('message-circle-more'),
  tabbar_mall: line('store', grey),
  tabbar_mall_check: lit('store'),
  tabbar_mine: line('user-round', grey),
  tabbar_mine_check: lit('user-round'),
  suggestion_icon: line('message-square-exclamation-point', grey),
  go_top: () =>
    svg(
      88,
      88,
      `<circle cx="44" cy="46" r="41" fill="#000" opacity=".1"/><circle cx="44" cy="43" r="40" fill="#fff"/>${glyph('arrow-up-to-line', 27, 16, 34, green)}${text('顶部', 44, 68, 17, green)}`
    ),
  nextImg: line('chevron-right', grey),
  choiceImg: line('chevron-right', grey),
  personal_rignt_icon: line('chevron-right', grey),
  white_right: line('chevron-right', white),
  switch_down: line('chevron-down', grey),
  show_both: line('chevron-down', grey),
  icon_my_title: line('chevron-down', grey),
  close_x: line('x', grey),
  'search-list-empty': () =>
    svg(48, 48, `<circle cx="24" cy="24" r="18" fill="#C4C8CC"/>${glyph('x', 12, 12, 24, white, 'none', 3)}`),
  pages_hook: line('check', green, 3),
  icon_selected: corner,
  crop_bg: corner,
  radio_not_checked: line('circle', '#C4C8CC', 1.5),
  loading: () =>
    svg(
      64,
      64,
      `<circle cx="32" cy="32" r="25" fill="none" stroke="#DDF1E3" stroke-width="5"/><path fill="none" stroke="${green}" stroke-width="5" stroke-linecap="round" d="M32 7a25 25 0 0 1 25 25"><animateTransform attributeName="transform" type="rotate" values="0 32 32;360 32 32" dur=".9s" repeatCount="indefinite"/></path>${emoji('seedling', 20, 19, 24)}`
    ),
  index_guide1: guide('点右上角“⋮”，选“添加到主屏幕”', 'move-up-right', 590, 0),
  index_guide2: guide('点下方分享按钮，选“添加到主屏幕”', 'move-down', 320, 590)
} satisfies Record<string, Drawing>
