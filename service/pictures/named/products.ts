import { glyph, gold, green, orange, red, sky, svg, text, violet, white } from '../draw'
import { full, ground, hills, line, mark, sheet, stamp, type Drawing } from '../makers'

export default {
  'good-detail-draw-bg': ground(750, 130, ['#7A4FE0', '#C07BF2'], hills(750, 130), 'across'),
  'good-detail-killing-bg': ground(750, 130, ['#F0382E', '#FF8A4A'], hills(750, 130), 'across'),
  'good-detail-killing': () =>
    svg(150, 52, `${glyph('zap', 2, 4, 44, '#FFE27A', '#FFE27A')}${text('秒杀', 50, 39, 36, white, 'start', 800)}`),
  good_detail_activity: ground(750, 130, ['#FF6A1F', '#FFB03A'], hills(750, 130), 'across'),
  good_detail_group: ground(750, 90, ['#FF5100', '#FF9A4F'], hills(750, 90), 'across'),
  pages_follow: full('star', green),
  pages_not_follow: line('star', '#666666'),
  product_detail_customer: line('headset', '#666666'),
  product_detail_shopcar: line('shopping-cart', '#666666'),
  wechat: () =>
    svg(112, 112, `<circle cx="56" cy="56" r="54" fill="#2DBE60"/>${glyph('messages-square', 26, 26, 60, white)}`),
  poster: () =>
    svg(112, 112, `<circle cx="56" cy="56" r="54" fill="${orange}"/>${glyph('image-down', 26, 26, 60, white)}`),
  received_icon: stamp('已领取', orange),
  comment_checked: full('star', gold),
  comment_default: line('star', '#C4C8CC'),
  pages_evaluate_check: full('star', gold),
  pages_evaluate: line('star', '#C4C8CC'),
  corner_presale: mark('预售', violet),
  corner_new: mark('新品', green),
  corner_hot: mark('热卖', red),
  corner_sale: mark('特惠', orange),
  corner_gift: mark('满赠', '#E0447A'),
  corner_trial: mark('体验', sky),
  size_chart: sheet('尺码表（厘米）', [
    '尺码|肩宽|胸围|衣长',
    'M|44|104|68',
    'L|46|108|70',
    'XL|48|112|72',
    '2XL|50|116|74'
  ])
} satisfies Record<string, Drawing>
