import { glyph, gold, green, grey, orange, red, sky, svg, text, violet, white } from '../draw'
import { arrows, disc, done, ground, hills, line, lit, sheet, stamp, tile, wide, type Drawing } from '../makers'

export default {
  mall_cart: line('shopping-cart', green),
  mall_icon_search: line('search'),
  mall_activity_close: line('circle-x', white, 1.5),
  'mall-festival-activity': wide(600, 760, '丰收节快乐', '感谢每一位种地人', 'wheat', orange),
  classify: line('layout-grid', '#666666'),
  block_icon: line('grid-2x2', '#666666'),
  list_icon: line('layout-list', '#666666'),
  screenIcon: line('funnel', '#666666'),
  sort_default: () => arrows('#B9BEC3', '#B9BEC3'),
  pages_sort_asc: () => arrows(green, '#B9BEC3'),
  pages_sort_desc: () => arrows('#B9BEC3', green),
  signImg: () =>
    svg(
      702,
      180,
      `<rect width="702" height="180" fill="#fff"/>${Array.from({ length: 18 }, (_, index) => `<path fill="${index % 2 ? '#8CD0A2' : '#FFB56B'}" d="M${index * 40 + 6} 172h24l-8 8h-24z"/>`).join('')}`,
      'none'
    ),
  map_icon: lit('map-pin', green),
  order_identify: lit('id-card', green),
  'order-bottom-tag': lit('info', orange),
  'goods-lose-efficacy': stamp('已失效'),
  logistics: lit('truck', green),
  'logistics-copy': line('copy', grey),
  storeIcon: lit('store', orange),
  mallIcon: lit('shopping-bag', green),
  customer_icon: line('headset', green),
  order_detail_bgimg: ground(750, 420, ['#178A40', '#4DBB6E'], hills(750, 420)),
  contrary_icon: lit('landmark', green),
  contraryIcon: lit('landmark', green),
  pages_payment_success: () => done(green),
  paystate_success: () => done(green),
  'payment-bgImg': ground(750, 1200, ['#CFEFD8', '#F5F7F6', '#F5F7F6']),
  custom_icon: lit('user-round', green),
  pay_wechat: disc('messages-square', '#2DBE60'),
  pay_alipay: disc('wallet', '#2F7DE5'),
  pay_offline: disc('landmark', orange),
  topic_gift: tile('gift', red),
  topic_mass: tile('boxes', orange),
  topic_trial: tile('flask-conical', sky),
  topic_points: tile('coins', gold),
  topic_category: tile('sprout', green),
  mass_cart: line('shopping-cart', orange),
  mass_success: () =>
    svg(64, 64, `<path fill="${green}" d="M64 0v64H0z"/>${glyph('check', 31, 31, 28, white, 'none', 3.5)}`),
  reach_limit_icon: stamp('已达上限', orange),
  rule_entry: () =>
    svg(
      72,
      150,
      `<path fill="#000" opacity=".45" d="M20 0h52v150H20A20 20 0 0 1 0 130V20A20 20 0 0 1 20 0"/>${[...'活动规则'].map((word, index) => text(word, 38, 40 + index * 31, 26)).join('')}`
    ),
  rule_detail: sheet(
    '活动规则',
    [
      '1. 活动商品数量有限，售完为止。',
      '2. 每位会员按页面所示数量参加。',
      '3. 下单后48小时内从就近仓库发货。',
      '4. 收到商品如有问题，可申请售后。',
      '5. 活动疑问请联系在线客服。'
    ],
    orange
  ),
  express_logo: tile('truck', violet),
  bank_logo: disc('landmark', red)
} satisfies Record<string, Drawing>
