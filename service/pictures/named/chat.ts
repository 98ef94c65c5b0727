/*
 * Gathers the chat screen's toolbar icons, message-menu icons, member-control discs, voice
 * indicators and backdrops. All of them are built by makers at load time, and paired states such
 * as playing and paused differ only in the argument passed.
 */
import { glyph, green, grey, orange, red, sky, white } from '../draw'
import { disc, ground, hills, line, speaking, voice, type Drawing } from '../makers'

/**
 * Both audio masks share one curve and differ in colours. Its control point at y -60 is never
 * reached: halfway along, y is 0.25×90 + 0.5×(-60) + 0.25×90 = 15, so the arch stays within the
 * canvas. The glyph starts at 345 and is 60 wide, which centres it on 375, half of 750. For
 * `chat_ticket_bg`, `hills` repeats the 560 by 110 given to `ground`, so change both together.
 */
export default {
  chat_speech: line('mic'),
  chat_keyboard: line('keyboard'),
  chat_smile: line('smile'),
  chat_add: line('circle-plus'),
  chat_photo: line('camera'),
  chat_choose_photo: line('image'),
  chat_choose_goods: line('shopping-bag'),
  chat_menu2: line('clipboard-list'),
  chat_record: line('rotate-ccw-clock'),
  chat_set: line('settings'),
  chat_copy: line('copy', white),
  chat_withdraw: line('undo-2', white),
  chat_del: line('trash', white),
  chat_multiple: line('list-checks', white),
  chat_quote: line('quote', white),
  chat_change_txt: line('type', white),
  chat_save_photo: line('download'),
  chat_doubt_del: line('trash', red),
  chat_kick: disc('user-round-x', red),
  chat_prohibit: disc('mic-off', orange),
  chat_cancel_prohibit: disc('mic', green),
  chat_block: disc('ban', '#6B7480'),
  chat_del_ed: disc('trash', red),
  chat_multiple_selected: disc('list-checks', sky),
  chat_audio_pause: voice(false),
  chat_audio_play: voice(true),
  chat_speack_in: speaking(green),
  chat_speack_out: speaking(red),
  chat_audio_mask: ground(
    750,
    260,
    ['clear', 'clear'],
    `<path fill="#F2F4F5" d="M0 260V90Q375-60 750 90V260z"/>${glyph('audio-lines', 345, 110, 60, '#8A9299')}`
  ),
  chat_audio_mask_slide: ground(
    750,
    260,
    ['clear', 'clear'],
    `<path fill="#4A5056" d="M0 260V90Q375-60 750 90V260z"/>${glyph('audio-lines', 345, 110, 60, '#9AA2A9')}`
  ),
  chat_ticket_bg: ground(560, 110, [orange, '#FFB25E'], hills(560, 110), 'across'),
  upMore: line('chevrons-up', green),
  icon_delimg: line('circle-x', grey)
} satisfies Record<string, Drawing>
