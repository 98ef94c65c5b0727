import { emoji, gold, green, orange, red, sky, svg, teal, text, violet, white } from '../draw'
import { disc, done, ground, hills, line, lit, sheet, tile, wide, type Drawing } from '../makers'

export default {
  user_default: () =>
    svg(
      200,
      200,
      '<rect width="200" height="200" fill="#D5EEDD"/><circle cx="100" cy="80" r="36" fill="#fff"/><path fill="#fff" d="M30 190c0-44 30-66 70-66s70 22 70 66v10H30z"/>'
    ),
  logo: () => svg(256, 256, emoji('logo', 0, 0, 256)),
  teacher_icon: () =>
    svg(
      64,
      64,
      `<circle cx="32" cy="32" r="31" fill="#fff"/><circle cx="32" cy="32" r="28" fill="${orange}"/>${text('师', 32, 44, 34, white, 'middle', 800)}`
    ),
  login_head_bg: ground(
    750,
    620,
    ['#A9E0BA', '#E4F6EA', 'clear'],
    '<circle cx="640" cy="90" r="190" fill="#fff" opacity=".25"/><circle cx="640" cy="90" r="120" fill="#fff" opacity=".3"/>'
  ),
  login_phone_checked: disc('check'),
  delete_account_notice: () =>
    svg(
      360,
      220,
      `<ellipse cx="180" cy="200" rx="120" ry="14" fill="#F6E3DA"/>${emoji('bust-in-silhouette', 90, 30, 170)}${emoji('warning', 204, 112, 84)}`
    ),
  platform_phone: disc('phone'),
  registerIco: lit('file-user', green),
  privacyIco: lit('shield-check', sky),
  identify_icon: lit('id-card', orange),
  versionUp: lit('circle-arrow-up', violet),
  icon_success: () => done(green),
  icon_suggestion: () =>
    svg(200, 180, `${emoji('incoming-envelope', 10, 20, 150)}${emoji('red-heart', 132, 6, 56, 12)}`),
  bgimg_suggestion: ground(750, 560, ['#BFE8CB', '#EAF7EE', 'clear']),
  'my-service_bgimg': ground(750, 260, ['#DFF4E5', '#FFF1DF'], '', 'across'),
  statistics_bg: ground(750, 900, ['#8FD6A5', '#E9F7ED', '#F5F6F7']),
  my_bg1: ground(750, 460, ['#A5DFB7', '#E3F5E9'], hills(750, 460, '#ffffff', 0.45)),
  my_bg2: ground(750, 460, ['#FFD6A6', '#FFF1DF'], hills(750, 460, '#ffffff', 0.45)),
  my_card_bgimg: ground(
    702,
    130,
    ['#FFF0CF', '#FFDF9E'],
    '<circle cx="640" cy="20" r="90" fill="#fff" opacity=".35"/>',
    'across'
  ),
  my_plan_img: wide(702, 170, '名师计划', '教农友种好地，还有服务收益', 'man-teacher-light', orange),
  my_plan1: wide(750, 560, '名师计划', '把您的经验教给更多农友', 'man-teacher-light', orange),
  my_plan2: sheet(
    '您能得到',
    ['按次计算的服务收益', '平台认证的名师身份', '农资产品优先试用', '线下交流与培训机会'],
    orange
  ),
  my_plan3: sheet(
    '我们邀请',
    ['有十年以上种植经验的能手', '农技站、农科院的技术人员', '愿意在线回答农友提问的您'],
    green
  ),
  my_plan4: wide(750, 300, '现在就报名', '点下面的电话，有专人接待', 'telephone-receiver', green),
  my_message: line('bell'),
  my_set: line('settings'),
  yet_identify: lit('badge-check', '#54C137'),
  my_payment: lit('wallet'),
  my_send: lit('package'),
  my_delivery: lit('truck'),
  my_evaluate: lit('message-square-heart'),
  my_complete: lit('clipboard-check'),
  experience_order: lit('flask-conical', sky),
  points_order: lit('coins', gold),
  my_crop: tile('sprout'),
  my_gather: tile('camera', teal),
  my_release: tile('send', sky),
  my_collect: tile('star', gold),
  icon_weather_add: tile('cloud-sun', sky),
  icon_weather_warning: tile('siren', red),
  my_statistics: tile('chart-column', violet),
  my_performance: tile('hand-coins', orange),
  my_benefit: tile('chart-pie', teal),
  my_recharge_account: tile('wallet', green),
  my_integral: tile('coins', gold),
  my_shopcart: tile('shopping-cart', orange),
  my_invoice: tile('receipt-text', sky),
  my_coupon: tile('ticket-percent', red),
  my_address: tile('map-pin', green),
  my_after_sales: tile('package-check', violet),
  my_browsing_products: tile('footprints', teal),
  my_follow_products: tile('heart', red),
  my_service: tile('user-round-check', orange),
  my_friend: tile('user-round-plus', orange),
  my_identify: tile('id-card', green),
  my_setup: tile('settings', '#6B7A88'),
  my_notice: tile('megaphone', red),
  my_platform: tile('info', sky),
  my_suggestion: tile('message-square-exclamation-point', gold),
  delete_account: tile('user-round-x', '#8C949B'),
  my_customer: tile('headset', teal)
} satisfies Record<string, Drawing>
