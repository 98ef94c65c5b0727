import { gold, green, grey, orange, red, sky, svg, white } from '../draw'
import { disc, float, full, ground, hills, line, lit, tile, type Drawing } from '../makers'

export default {
  icon_release: float('send', '发布'),
  icon_hear: line('volume-2', green),
  icon_share: line('share-2', '#666666'),
  icon_like: line('thumbs-up', grey),
  icon_like1: lit('thumbs-up', orange),
  icon_play: line('circle-pause', green),
  icon_suspend: line('circle-play', green),
  icon_closeVoice: line('x', grey),
  icon_douyin: disc('music', '#22252A'),
  icon_kuaishou: disc('video', '#FF6A1F'),
  my_croppage: ground(750, 360, [green, '#7CCB8F'], hills(750, 360)),
  crop_group: tile('users-round', sky),
  crop_seek: tile('message-circle-question-mark', orange),
  share_picture_bg: () =>
    svg(
      400,
      300,
      '<linearGradient id="shade" x2="0" y2="1"><stop offset=".5" stop-opacity="0"/><stop offset="1" stop-opacity=".65"/></linearGradient><rect width="400" height="300" fill="url(#shade)"/>',
      'none'
    ),
  share_screen_icon: line('maximize', white),
  preview_icon_view_like: line('heart', white),
  preview_icon_view_like1: full('heart', red),
  preview_icon_view_col: line('star', white),
  preview_icon_view_col1: full('star', gold),
  preview_icon_view_com: line('message-circle-more', white),
  preview_icon_wexin: line('forward', white),
  mall_shoppingCart: line('shopping-cart', white)
} satisfies Record<string, Drawing>
