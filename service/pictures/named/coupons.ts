/*
 * Provides coupon stamps, small address and notice actions, and one coloured tile per notice
 * category. Each value is a finished maker result, ready when the module has loaded.
 */
import { gold, green, grey, orange, red, sky, teal, violet, white } from '../draw'
import { line, stamp, tile, type Drawing } from '../makers'

/**
 * The used and expired stamps pass no colour and so take the default inside `stamp`, whereas
 * `has_receive` sets orange explicitly. Changing that default would therefore alter the first two
 * but not the third.
 */
export default {
  coupon_description: line('info', orange),
  coupon_used: stamp('已使用'),
  coupon_expire: stamp('已过期'),
  has_receive: stamp('已领取', orange),
  get_ticket_img: line('ticket-percent', white),
  address_edit: line('square-pen', '#666666'),
  address_del: line('trash', '#666666'),
  notice_del: line('trash', grey),
  message_notice_num: line('eye', grey),
  notice_order: tile('clipboard-list', orange),
  notice_logistics: tile('truck', sky),
  notice_coupon: tile('ticket-percent', red),
  notice_account: tile('wallet', gold),
  notice_service: tile('headset', green),
  notice_platform: tile('megaphone', violet),
  notice_comment: tile('message-square-text', teal),
  notice_like: tile('thumbs-up', orange),
  notice_collect: tile('star', gold),
  notice_fans: tile('user-round-plus', sky),
  notice_weather: tile('cloud-sun-rain', '#5B9BE8')
} satisfies Record<string, Drawing>
