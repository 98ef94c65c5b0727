/*
 * Maps picture names for account, identity-check and bank-card screens to drawings built from
 * shared makers or raw SVG markup. Entries that call a maker directly get their value once, as the
 * module loads, while the arrow entries build their markup each time they are called.
 */
import { fade, glyph, green, orange, red, sky, svg, text, violet, white } from '../draw'
import { disc, done, ground, line, stamp, tag, tile, type Drawing } from '../makers'

/**
 * With `satisfies`, each value is checked against `Drawing` while the exact key names stay in the
 * exported type; an annotation would widen them to `string`.
 */
export default {
  my_withdrawal: tile('banknote-arrow-down', orange),
  my_transaction: tile('receipt-text', sky),
  my_recharge: tile('banknote-arrow-up', green),
  my_authentication: tile('id-card', violet),
  my_bank_card: tile('credit-card', red),
  my_wait_auth: tag('待认证', orange),
  my_wait_cord: tag('待绑定', orange),
  my_review: tag('审核中', sky),
  my_certified: tag('已认证', green),
  my_bound: tag('已绑定', green),
  my_reject: tag('未通过', red),
  my_income_confirm: stamp('已确认', green),
  my_open_balance: line('eye', white),
  my_close_balance: line('eye-closed', white),
  // No glyph name is passed here, so `done` falls back on its own default; the two entries below
  // override it.
  my_examine_success: () => done(green),
  my_examine_treat: () => done(orange, 'hourglass'),
  my_examine_fail: () => done(red, 'x'),
  account_add_bank_card: ground(
    702,
    220,
    ['#E4574B', '#F58B5C'],
    `<circle cx="600" cy="40" r="150" fill="#fff" opacity=".12"/>${glyph('landmark', 540, 60, 130, '#ffffff44')}`,
    'across'
  ),
  // The outline stays inside the canvas: the rect spans 4 to 556 and its 4-wide stroke adds 2 on
  // each side, reaching 2 and 558 of 560.
  account_bank_card: () =>
    svg(
      560,
      340,
      `<rect x="4" y="4" width="552" height="332" rx="26" fill="#F1F8F3" stroke="#8CCBA0" stroke-width="4" stroke-dasharray="16 12"/><rect x="44" y="70" width="72" height="52" rx="10" fill="#F5D48A"/><g fill="#D3E9DA"><rect x="44" y="240" width="300" height="22" rx="11"/><rect x="44" y="280" width="180" height="18" rx="9"/></g>`
    ),
  // The id given to `fade` must match `url(#bankCard)`, or the card loses its gradient fill. Later
  // markup paints over earlier, so the chip and texts must follow the full-size rect.
  bank_card: () =>
    svg(
      560,
      340,
      `${fade('bankCard', 'across', '#0C7F5B', '#22A67C')}<rect width="560" height="340" rx="26" fill="url(#bankCard)"/><rect x="44" y="110" width="72" height="54" rx="10" fill="#F5D48A"/>
${text('中国农业银行', 44, 66, 30, white, 'start')}${text('6222 0216 0700 1234 567', 44, 236, 36, white, 'start')}${text('王大山', 44, 292, 26, white, 'start')}`
    ),
  account_upload: disc('camera')
} satisfies Record<string, Drawing>
