/*
 * Builds SVG pictures as strings, kept in one table from a fixed name to a function that draws the
 * picture. Small factories take an icon, words, colours or sizes and return such a function, so
 * most markup is put together only when an entry is called. Helpers that return a finished string
 * are wrapped in an arrow function inside the table. The table is filled while the module loads
 * and calls the factories then, so the const factories must stand above it; the function
 * declarations below it are hoisted and can stay there. Entries share no changing state.
 */
import { emoji, fade, glyph, gold, green, grey, ink, leaf, orange, poster, red, sky, svg, teal, text, violet, white } from './draw'
import { photo } from './photos'

/**
 * Takes no arguments, so whatever a picture needs must be bound when its entry is written. A
 * caller can then draw an entry knowing only its key. A helper that returns the markup itself,
 * such as done or arrows, doesn't fit this type and needs `() =>` in front.
 */
type Drawing = () => string

/** A line icon. */
const line = (icon: string, colour = ink, weight = 2): Drawing => () => svg(48, 48, glyph(icon, 2, 2, 44, colour, 'none', weight))
/** A line icon whose inside is filled: something chosen, liked, switched on. */
const full = (icon: string, colour = green): Drawing => () => svg(48, 48, glyph(icon, 2, 2, 44, colour, colour))
/** A line icon with a tint of its colour inside. */
const lit = (icon: string, colour = green): Drawing => () => svg(48, 48, glyph(icon, 2, 2, 44, colour, `${colour}33`))
/** A white icon on a coloured tile: the entries of menus. */
const tile = (icon: string, colour = green): Drawing => () => svg(96, 96,
  `<rect x="4" y="4" width="88" height="88" rx="28" fill="${colour}"/><rect x="4" y="4" width="88" height="88" rx="28" fill="url(#shine)"/>${glyph(icon, 24, 24, 48, white, '#ffffff33')}`)
/** A white icon on a coloured disc. */
const disc = (icon: string, colour = green): Drawing => () => svg(64, 64, `<circle cx="32" cy="32" r="30" fill="${colour}"/>${glyph(icon, 15, 15, 34, white, 'none', 2.4)}`)
/** A round button that floats over a screen. */
const float = (icon: string, words: string, colour = green): Drawing => () => svg(140, 140,
  `<circle cx="70" cy="74" r="64" fill="#000" opacity=".1"/><circle cx="70" cy="70" r="64" fill="#fff"/><circle cx="70" cy="70" r="58" fill="${colour}"/><circle cx="70" cy="70" r="58" fill="url(#shine)"/>${
    glyph(icon, 46, 24, 48, white)}${text(words, 70, 98, 21)}`)
/** A rubber stamp across a card. */
const stamp = (words: string, colour = grey): Drawing => () => svg(140, 140,
  `<g transform="rotate(-18 70 70)" opacity=".85"><g fill="none" stroke="${colour}"><circle cx="70" cy="70" r="62" stroke-width="4"/><circle cx="70" cy="70" r="53" stroke-width="1.5"/><path stroke-width="2" d="M26 48h88M26 92h88"/></g>${
    text(words, 70, words.length > 3 ? 79 : 81, words.length > 3 ? 25 : 31, colour, 'middle', 800)}${text('★ ★ ★', 70, 40, 13, colour)}${text('★ ★ ★', 70, 112, 13, colour)}</g>`)
/** A state in words. */
const tag = (words: string, colour = green): Drawing => () => svg(words.length * 24 + 32, 44,
  `<rect width="${words.length * 24 + 32}" height="44" rx="22" fill="${colour}" opacity=".13"/>${text(words, words.length * 12 + 16, 30, 24, colour)}`)
/** What a list shows while it has nothing to show. */
const empty = (art: string): Drawing => () => svg(360, 260,
  `${fade('haze', 'down', '#E3F5E8', '#F6FBF7')}<path fill="url(#haze)" d="M60 210C0 190 20 90 90 80C110 20 230 10 262 70c70 0 90 110 30 140z"/><ellipse cx="180" cy="216" rx="124" ry="15" fill="#CDEBD6"/>${
    emoji('herb', 48, 158, 56)}${emoji('herb', 262, 168, 46, 12)}${emoji(art, 112, 72, 136)}<g fill="#9ED8B0"><circle cx="88" cy="64" r="6"/><circle cx="286" cy="52" r="9"/><circle cx="312" cy="104" r="4"/></g>`)
/** A wide or tall picture with a title. */
const wide = (width: number, height: number, title: string, line: string, art: string, colour = green): Drawing => () => poster(width, height, { title, line, emoji: art, colour })
/** A ground that stretches with its box. */
const ground = (width: number, height: number, colours: string[], more = '', way: 'down' | 'across' = 'down'): Drawing => () => svg(width, height,
  `${fade('ground', way, ...colours)}<rect width="${width}" height="${height}" fill="url(#ground)"/>${more}`, 'none')
/** Hills at the foot of a ground. */
const hills = (width: number, height: number, colour = '#ffffff', opacity = 0.16) =>
  `<g fill="${colour}" opacity="${opacity}"><path d="M0 ${height}V${height * 0.7}Q${width * 0.25} ${height * 0.4} ${width * 0.55} ${height * 0.75}T${width} ${height * 0.6}V${height}z"/><path d="M0 ${height}V${height * 0.9}Q${width * 0.4} ${height * 0.6} ${width} ${height * 0.85}V${height}z"/></g>`
/** The tick in the corner of something chosen; it keeps its shape in a box of any proportion. */
const corner: Drawing = () => svg(48, 48, `<path fill="${green}" d="M48 0v40a8 8 0 0 1-8 8H0z"/>${glyph('check', 22, 22, 22, white, 'none', 3.5)}`, 'xMaxYMax')
/** A mark over a corner of a product's picture. */
const mark = (words: string, colour: string): Drawing => () => svg(120, 56, `<path fill="${colour}" d="M0 0h120v56H28A28 28 0 0 1 0 28z"/><path fill="url(#shine)" d="M0 0h120v56H28A28 28 0 0 1 0 28z"/>${text(words, 62, 39, 30)}`)
/** A rank's card, on which the screen writes. */
const rank = (colour: string, art: string): Drawing => () => svg(640, 300,
  `<rect width="640" height="300" rx="28" fill="${colour}"/><rect width="640" height="300" rx="28" fill="url(#shine)"/><circle cx="530" cy="140" r="150" fill="#fff" opacity=".12"/><circle cx="530" cy="140" r="105" fill="#fff" opacity=".14"/>${emoji(art, 452, 60, 156)}`)
/** The moving bars of a voice. */
const bars = (colour: string, count: number, width: number, height: number) => Array.from({ length: count }, (_, index) => {
  // The sine only makes the bars look uneven; nothing is random, so the same arguments give the
  // same markup. Its absolute value lies between 0 and 1, which keeps a bar between 0.3 and 0.9 of
  // the height: it neither vanishes nor touches the edge. With height 80, bar 0 gets |sin 0.8| ≈
  // 0.717 and is about 58 tall, bar 1 gets |sin 2.5| ≈ 0.598 and is about 53 tall. With width 200
  // and 18 bars, a step is about 11.1.
  const tall = height * (0.3 + 0.6 * Math.abs(Math.sin(index * 1.7 + 0.8))), step = width / count
  // Only the vertical scale changes, down to 0.35 and back, so a bar keeps its width. `%` and `*`
  // bind equally and run from left to right, so the durations repeat as 0.7, 0.85 and 1 second.
  // Neighbouring bars therefore drift apart instead of beating together. The first and last values
  // are equal, so the endless repeat shows no jump.
  const beat = `<animateTransform attributeName="transform" type="scale" values="1 1;1 .35;1 1" dur="${0.7 + index % 3 * 0.15}s" repeatCount="indefinite"/>`
  // The position sits on the outer group because the animation replaces the transform of the rect
  // it is in; a translate on the rect itself would be lost. The rect is centred on the group's
  // origin, so it shrinks towards its middle and not towards its top. With a step of 11.1 the
  // first bar is centred at x 5.6, about 4.9 wide, and its radius is half its width, which rounds
  // the ends fully.
  return `<g transform="translate(${step * (index + 0.5)} ${height / 2})"><rect x="${-step * 0.22}" y="${-tall / 2}" width="${step * 0.44}" height="${tall}" rx="${step * 0.22}" fill="${colour}">${beat}</rect></g>`
}).join('')
/**
 * Draws a dot with two arcs, and with `moving` lets the arcs appear one after the other. The
 * discrete mode switches the opacity without fading: the inner arc shows from 0.3 s, the outer one
 * from 0.6 s, and both go out when the second starts again. The three values need exactly three
 * key times. The dot lies outside the animation and stays visible, and without `moving` both arcs
 * do too.
 */
const voice = (moving: boolean): Drawing => () => svg(48, 48, `<circle cx="10" cy="24" r="4" fill="${ink}"/><g fill="none" stroke="${ink}" stroke-width="4" stroke-linecap="round">${
  ['M18 15a13 13 0 0 1 0 18', 'M27 8a23 23 0 0 1 0 32'].map((arc, index) => `<path d="${arc}">${
    moving ? `<animate attributeName="opacity" values="0;1;1" keyTimes="0;${0.3 + index * 0.3};1" calcMode="discrete" dur="1s" repeatCount="indefinite"/>` : ''}</path>`).join('')}</g>`)
/**
 * A speech bubble with beating bars. The tail starts at y 120, four units inside the bubble that
 * ends at 124, so no seam shows between them. The nested svg gives the bars their own origin and
 * centres them: 60 + 200 + 60 is the width of 320, and 22 + 80 + 22 the bubble's height of 124.
 * Change the numbers handed to bars together with that box.
 */
const speaking = (colour: string): Drawing => () => svg(320, 150, `<rect width="320" height="124" rx="28" fill="${colour}"/><path fill="${colour}" d="M140 120h40l-20 28z"/><svg x="60" y="22" width="200" height="80">${bars(white, 18, 200, 80)}</svg>`)
/** A page of paper with a heading and its lines; "|" parts columns. */
const sheet = (title: string, lines: string[], colour = green): Drawing => () => svg(690, 160 + lines.length * 76,
  `<rect width="690" height="${160 + lines.length * 76}" fill="#fff"/><rect x="40" y="44" width="10" height="44" rx="5" fill="${colour}"/>${text(title, 68, 80, 38, ink, 'start', 800)}${lines.map((words, index) =>
    `<rect x="40" y="${120 + index * 76}" width="610" height="64" rx="12" fill="${index % 2 ? '#fff' : '#F3F9F5'}"/>${words.split('|').map((cell, column) => text(cell, 64 + column * 150, 162 + index * 76, 27, '#555', 'start', 400)).join('')}`).join('')}`)

/** Every picture that the app or the content asks for by a fixed name, without folder and ending. */
export const named: Record<string, Drawing> = {
  // Navigation
  goback: line('chevron-left'),
  goback_white: line('chevron-left', white),
  go_index: line('house'),
  head_more: line('ellipsis', ink, 2.5),
  head_more_white: line('ellipsis', white, 2.5),
  head_share: line('share-2'),
  // A white panel with a pointer on its upper edge, over a faint shadow that must be drawn first.
  // The pointer's tip lies at x 192 of 240, reached by 18 + 160 + 14, so it is right of the
  // middle. The shadow starts 6 units lower than the panel's edge and shows a little at the sides
  // and the foot. As with ground, 'none' is passed because the panel takes the shape of its box.
  right_link_bg: () => svg(240, 560, '<path fill="#000" opacity=".08" d="M16 24h208a16 16 0 0 1 16 16v504a16 16 0 0 1-16 16H16a16 16 0 0 1-16-16V40a16 16 0 0 1 16-16"/><path fill="#fff" d="M18 18h160l14-18l14 18h16a16 16 0 0 1 16 16v506a16 16 0 0 1-16 16H18a16 16 0 0 1-16-16V34a16 16 0 0 1 16-16"/>', 'none'),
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
  // The shadow is a slightly larger disc, 3 units lower, so it shows mainly below the white one:
  // it ends at y 87, the white disc at 83. The arrow takes y 16 to 50 and leaves the room under it
  // for the word.
  go_top: () => svg(88, 88, `<circle cx="44" cy="46" r="41" fill="#000" opacity=".1"/><circle cx="44" cy="43" r="40" fill="#fff"/>${glyph('arrow-up-to-line', 27, 16, 34, green)}${text('顶部', 44, 68, 17, green)}`),
  nextImg: line('chevron-right', grey),
  choiceImg: line('chevron-right', grey),
  personal_rignt_icon: line('chevron-right', grey),
  white_right: line('chevron-right', white),
  switch_down: line('chevron-down', grey),
  show_both: line('chevron-down', grey),
  icon_my_title: line('chevron-down', grey),
  close_x: line('x', grey),
  'search-list-empty': () => svg(48, 48, `<circle cx="24" cy="24" r="18" fill="#C4C8CC"/>${glyph('x', 12, 12, 24, white, 'none', 3)}`),
  pages_hook: line('check', green, 3),
  icon_selected: corner,
  crop_bg: corner,
  radio_not_checked: line('circle', '#C4C8CC', 1.5),
  // The pale ring is the track, and a quarter of a circle from (32, 7) to (57, 32) runs on it, one
  // turn in 0.9 seconds. The rotation names the centre 32 32, because without it the arc would
  // swing around the corner of the picture. The animation is a child of the path alone, so the
  // seedling in the middle stands still.
  loading: () => svg(64, 64, `<circle cx="32" cy="32" r="25" fill="none" stroke="#DDF1E3" stroke-width="5"/><path fill="none" stroke="${green}" stroke-width="5" stroke-linecap="round" d="M32 7a25 25 0 0 1 25 25"><animateTransform attributeName="transform" type="rotate" values="0 32 32;360 32 32" dur=".9s" repeatCount="indefinite"/></path>${emoji('seedling', 20, 19, 24)}`),
  index_guide1: guide('点右上角“⋮”，选“添加到主屏幕”', 'move-up-right', 590, 0),
  index_guide2: guide('点下方分享按钮，选“添加到主屏幕”', 'move-down', 320, 590),

  // Empty lists
  no_data: empty('open-file-folder'),
  no_order: empty('clipboard'),
  no_note: empty('spiral-notepad'),
  no_goods: empty('package'),
  no_follow_crop: empty('potted-plant'),
  no_invoice: empty('receipt'),
  no_evaluate: empty('star'),
  no_message: empty('speech-balloon'),
  no_like: empty('thumbs-up'),
  no_collect: empty('bookmark'),
  no_address: empty('round-pushpin'),
  no_concern: empty('red-heart'),
  no_coupon: empty('admission-tickets'),
  no_fans: empty('busts-in-silhouette'),
  no_follow: empty('bust-in-silhouette'),
  no_information: empty('newspaper'),
  no_logistics: empty('delivery-truck'),
  no_notice: empty('loudspeaker'),
  no_record: empty('ledger'),
  no_cart: empty('shopping-cart'),
  notdata_order: empty('clipboard'),
  ill_empty: empty('microscope'),

  // Home
  index_diary: wide(224, 168, '种植日记', '天天记一笔', 'notebook-with-decorative-cover', green),
  index_service: wide(224, 168, '专家咨询', '免费一对一', 'man-teacher-light', orange),
  index_group: wide(224, 168, '交流群', '农友在一起', 'speech-balloon', sky),
  index_collect_banner: wide(702, 160, '病虫害照片采集', '拍照片，助科研，领礼品', 'camera-with-flash', teal),
  index_mall: ground(702, 480, ['#FFF3E4', '#FFFFFF']),
  index_swiper1: wide(654, 220, '满额送好礼', '赠品任你挑，多买多送', 'wrapped-gift', red),
  index_swiper2: wide(654, 220, '农资商城', '正品直达，送到村口', 'shopping-bags', orange),
  index_about: tile('info', sky),
  index_bulletin: tile('megaphone', orange),
  index_invitation_icon: tile('user-round-plus', red),
  index_pesticide: tile('calculator', green),
  icon_early_warning: lit('siren', red),
  icon_home_sunrise: line('sunrise', orange),
  icon_home_sunset: line('sunset', '#E4673A'),
  icon_online: disc('headset'),
  icon_Notonline: disc('headset', '#B5BABF'),
  collect_popup: wide(600, 760, '诚邀您拍病虫害', '传照片，领专属礼品', 'selfie', teal),
  collect_popup_close: line('circle-x', white, 1.5),

  // Share cards
  index_share_bg: wide(500, 400, 'Verdaqo', '种地有问题，专家来帮您', 'man-farmer-light', green),
  app_share_agricultural: wide(500, 400, '农技分享', '看农友怎么种', 'seedling', leaf),
  app_share_collect: wide(500, 400, '照片采集', '拍病虫害，领礼品', 'camera-with-flash', teal),
  app_share_group: wide(500, 400, '邀您入群', '农友在一起，种地有人帮', 'busts-in-silhouette', sky),
  app_share_plan: wide(500, 400, '名师计划', '把经验教给更多农友', 'man-teacher-light', orange),
  app_share_weather: wide(500, 400, '田间天气', '精确到5公里的预报', 'sun-behind-rain-cloud', sky),

  // Messages and groups
  mall_head_bg: ground(750, 480, ['#BFE8CB', '#E9F7ED', 'clear']),
  message_add: line('circle-plus'),
  apply_join: line('user-round-plus'),
  icon_service: line('message-circle-question-mark'),
  icon_join_group: line('users-round'),
  icon_service_add: line('circle-plus'),
  icon_service_class: line('list-filter'),
  speack_add_group: float('users-round', '申请入群'),
  fixed_seek: float('message-circle-plus', '发起咨询', orange),
  fixed_finish: float('circle-check-big', '结束咨询', orange),
  fixed_exchange: float('refresh-cw', '更换老师', sky),
  // framed returns finished markup and not a Drawing, so the arrow function is needed. Without
  // words it takes its larger, centred icon; this holds for the next entry too.
  group_set_add: () => framed('plus'),
  group_set_del: () => framed('minus'),
  // The same artwork as the entry `logo`, at half its size. It fills the square from edge to edge,
  // unlike art, which leaves a margin of 4.
  project_logo: () => svg(128, 128, emoji('logo', 0, 0, 128)),
  consult_warn_01: lit('triangle-exclamation-point', orange),

  // Chat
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
  chat_audio_mask: ground(750, 260, ['clear', 'clear'], `<path fill="#F2F4F5" d="M0 260V90Q375-60 750 90V260z"/>${glyph('audio-lines', 345, 110, 60, '#8A9299')}`),
  chat_audio_mask_slide: ground(750, 260, ['clear', 'clear'], `<path fill="#4A5056" d="M0 260V90Q375-60 750 90V260z"/>${glyph('audio-lines', 345, 110, 60, '#9AA2A9')}`),
  chat_ticket_bg: ground(560, 110, [orange, '#FFB25E'], hills(560, 110), 'across'),
  upMore: line('chevrons-up', green),
  icon_delimg: line('circle-x', grey),

  // Posts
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
  // A shade that darkens only the lower half. A gradient runs from left to right unless told
  // otherwise, so `x2="0" y2="1"` turns it downwards. The stops name no colour and are therefore
  // black: clear down to half the height, about 0.33 opaque at three quarters and 0.65 at the
  // bottom.
  share_picture_bg: () => svg(400, 300, '<linearGradient id="shade" x2="0" y2="1"><stop offset=".5" stop-opacity="0"/><stop offset="1" stop-opacity=".65"/></linearGradient><rect width="400" height="300" fill="url(#shade)"/>', 'none'),
  share_screen_icon: line('maximize', white),
  preview_icon_view_like: line('heart', white),
  preview_icon_view_like1: full('heart', red),
  preview_icon_view_col: line('star', white),
  preview_icon_view_col1: full('star', gold),
  preview_icon_view_com: line('message-circle-more', white),
  preview_icon_wexin: line('forward', white),
  mall_shoppingCart: line('shopping-cart', white),

  // Audio lessons
  audio_bgimg: ground(750, 1500, ['#12603A', '#0B2F22'], '<circle cx="375" cy="520" r="330" fill="#fff" opacity=".04"/><circle cx="375" cy="520" r="470" fill="#fff" opacity=".03"/>'),
  // The pale ellipse comes first, as the ground under the headphones. These end at y 164, just
  // above its upper edge at 166, so moving one means moving the other. The notes reach x 226 of
  // 240.
  audio_icon: () => svg(240, 200, `<ellipse cx="120" cy="178" rx="84" ry="12" fill="#CDEBD6"/>${emoji('headphone', 50, 24, 140)}${emoji('musical-notes', 176, 10, 50)}`),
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
  // The number is fixed text inside the picture, so showing another one takes an entry of its own.
  audio_num: () => svg(48, 48, text('15', 24, 34, 28)),
  // The play sign is 46 wide and starts at x 28, which puts its middle at 51, three units right of
  // the disc's centre at 48. A triangle has most of its area on its left side, and exact centring
  // would make it look shifted to the left. Upright it is centred: 25 + 23 = 48.
  audio_start: () => svg(96, 96, `<circle cx="48" cy="48" r="46" fill="#fff"/>${glyph('play', 28, 25, 46, green, green)}`),
  // The pause sign is symmetrical, so it sits exactly in the middle, 25 + 23 = 48 both ways. Don't
  // copy the shifted x of the play sign here.
  audio_suspend: () => svg(96, 96, `<circle cx="48" cy="48" r="46" fill="#fff"/>${glyph('pause', 25, 25, 46, green, green)}`),
  audio_list: line('list-music', white),
  audio_time_list: line('clock', grey),
  audio_like_list: line('thumbs-up', grey),
  audio_collect_list: line('star', grey),
  // The dark disc is translucent, so what lies under the button stays visible. The ring has radius
  // 44 and a line of 4, so it ends at 46 and covers the disc's edge at 45. The play sign is again
  // shifted 3 to the right: 29 + 22 = 51.
  audio_list_icon: () => svg(96, 96, `<circle cx="48" cy="48" r="45" fill="#000" opacity=".45"/><circle cx="48" cy="48" r="44" fill="none" stroke="#fff" stroke-width="4"/>${glyph('play', 29, 26, 44, white, white)}`),

  // Diary and calculators
  icon_record: float('notebook-pen', '记日记'),
  icon_microphone: float('mic', '语音记', orange),
  icon_audio: line('mic', white),
  icon_append: line('circle-plus', '#666666'),
  icon_edit: line('square-pen', '#666666'),
  icon_delmax: line('trash', '#666666'),
  icon_search: line('search', '#666666'),
  computed_icon1: wide(702, 260, '农药计算器', '稀释、倍数、用量，一算就准', 'test-tube', green),
  computed_icon2: wide(702, 260, '肥料计算器', '氮磷钾配比，不多花一分钱', 'balance-scale', orange),

  // Weather
  day_bgimg: ground(750, 1500, ['#3C9BEA', '#9BD3F7', '#E8F6FD'], '<circle cx="640" cy="150" r="190" fill="#fff" opacity=".12"/><circle cx="640" cy="150" r="120" fill="#FFE9A8" opacity=".55"/><g fill="#fff" opacity=".3"><ellipse cx="160" cy="330" rx="190" ry="42"/><ellipse cx="250" cy="296" rx="110" ry="46"/><ellipse cx="620" cy="440" rx="170" ry="36"/></g>'),
  night_bgimg: ground(750, 1500, ['#13254A', '#2C4A7C', '#6C87B5'], `<circle cx="630" cy="170" r="66" fill="#FFF3CF"/><circle cx="604" cy="154" r="60" fill="#1B3058"/><g fill="#fff" opacity=".8">${[[90, 120], [210, 60], [330, 190], [450, 90], [560, 320], [130, 320], [700, 60], [400, 360]].map(([x, y], index) => `<circle cx="${x}" cy="${y}" r="${2 + index % 3}"/>`).join('')}</g>`),
  weather_bgimg: ground(702, 320, ['#3C9BEA', '#86CBF6'], '<circle cx="600" cy="60" r="110" fill="#fff" opacity=".14"/><g fill="#fff" opacity=".22"><ellipse cx="520" cy="290" rx="210" ry="60"/><ellipse cx="120" cy="310" rx="190" ry="44"/></g>'),
  // A box with a pointer below it, drawn in an order that matters. The pointer's path is left
  // open, so it gets no line along its top, yet it is still filled, and its white hides the box's
  // lower line there. The white patch comes after both and covers the ends of the pointer's lines
  // that reach into the box. Drawn earlier, it would lie under those lines. The tip is at (424,
  // 183), within the height of 190.
  weather_guide: () => svg(500, 190, `<rect x="3" y="3" width="494" height="144" rx="24" fill="#fff" stroke="${green}" stroke-width="4"/><path fill="#fff" stroke="${green}" stroke-width="4" d="M392 145l32 38l24-38"/><path fill="#fff" d="M390 136h64v11h-64z"/>${emoji('backhand-index-pointing-down', 24, 36, 78)}${text('打开开关', 118, 66, 34, ink, 'start', 800)}${text('极端天气会第一时间提醒您', 118, 110, 28, '#666', 'start', 400)}`),
  // No background is drawn here and the arrow is white, so the picture needs something dark behind
  // it. The hand comes after the arrow and lies over it: the arrow takes x 110 to 310, the hand
  // 160 to 270. The words are placed at x 210, the middle of the width.
  icon_img_prompt: () => svg(420, 260, `${glyph('move-horizontal', 110, 0, 200, white, 'none', 1)}${emoji('backhand-index-pointing-up', 160, 90, 110)}${text('左右滑动，切换地点', 210, 244, 34)}`),
  icon_add_weather: line('circle-plus', green),
  icon_manage_weather: line('list', green, 2.4),
  icon_weather_sunrise: line('sunrise', white),
  icon_weather_sunset: line('sunset', white),
  icon_weather_wind: disc('wind', teal),
  icon_weather_humidity: disc('droplets', sky),
  icon_weather_rain: disc('cloud-rain', '#5B74E0'),
  weather_warn_icon: line('triangle-exclamation-point', white),
  icon_extreme: lit('siren', '#FF4A4A'),
  icon_customized: lit('bell-ring', '#F18E02'),
  icon_read: line('mail-check', '#666666'),
  icon_screen: line('funnel', '#666666'),
  icon_high_temperature: line('thermometer-sun', white),
  icon_low_temperature: line('thermometer-snowflake', white),
  icon_lower_temperature: line('trending-down', white),
  icon_precipitation: line('cloud-rain-wind', white),
  icon_strong_wind: line('wind', white),
  icon_Lianyin: line('cloudy', white),
  weather_sunny: art('sun'),
  weather_clear_night: art('crescent-moon'),
  weather_partly_cloudy: art('sun-behind-cloud'),
  weather_cloudy: art('sun-behind-large-cloud'),
  weather_overcast: art('cloud'),
  weather_shower: art('sun-behind-rain-cloud'),
  weather_rain: art('cloud-with-rain'),
  weather_heavy_rain: art('umbrella-with-rain-drops'),
  weather_thunder: art('cloud-with-lightning-and-rain'),
  weather_snow: art('cloud-with-snow'),
  weather_fog: art('fog'),
  weather_wind: art('wind-face'),
  weather_hail: art('snowflake'),
  weather_sand: art('tornado'),
  // dark, for the screens turn them light
  warning_rainstorm: line('cloud-rain-wind'),
  warning_thunder: line('cloud-lightning'),
  warning_gale: line('wind'),
  warning_heat: line('thermometer-sun'),
  warning_cold: line('thermometer-snowflake'),
  warning_frost: line('snowflake'),
  warning_hail: line('cloud-hail'),
  warning_snow: line('cloud-snow'),
  warning_fog: line('cloud-fog'),
  warning_typhoon: line('tornado'),
  warning_drought: line('sun'),
  warning_custom_heat: tile('thermometer-sun', '#F69666'),
  warning_custom_cold: tile('thermometer-snowflake', '#5BC7AA'),
  warning_custom_drop: tile('trending-down', '#5EACD7'),
  warning_custom_rain: tile('cloud-rain-wind', '#83BE60'),
  warning_custom_wind: tile('wind', '#D8AF6C'),
  warning_custom_overcast: tile('cloudy', '#8F9FAC'),

  // Products
  'good-detail-draw-bg': ground(750, 130, ['#7A4FE0', '#C07BF2'], hills(750, 130), 'across'),
  'good-detail-killing-bg': ground(750, 130, ['#F0382E', '#FF8A4A'], hills(750, 130), 'across'),
  'good-detail-killing': () => svg(150, 52, `${glyph('zap', 2, 4, 44, '#FFE27A', '#FFE27A')}${text('秒杀', 50, 39, 36, white, 'start', 800)}`),
  good_detail_activity: ground(750, 130, ['#FF6A1F', '#FFB03A'], hills(750, 130), 'across'),
  good_detail_group: ground(750, 90, ['#FF5100', '#FF9A4F'], hills(750, 90), 'across'),
  pages_follow: full('star', green),
  pages_not_follow: line('star', '#666666'),
  product_detail_customer: line('headset', '#666666'),
  product_detail_shopcar: line('shopping-cart', '#666666'),
  // The icon is centred on the disc: 26 + 30 = 56. When its size changes, its x and y must change
  // by half as much in the other direction.
  wechat: () => svg(112, 112, `<circle cx="56" cy="56" r="54" fill="#2DBE60"/>${glyph('messages-square', 26, 26, 60, white)}`),
  // The key has the same name as the imported function, but a key creates no variable. The factory
  // wide therefore still calls the import.
  poster: () => svg(112, 112, `<circle cx="56" cy="56" r="54" fill="${orange}"/>${glyph('image-down', 26, 26, 60, white)}`),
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
  size_chart: sheet('尺码表（厘米）', ['尺码|肩宽|胸围|衣长', 'M|44|104|68', 'L|46|108|70', 'XL|48|112|72', '2XL|50|116|74']),

  // Mall, cart and orders
  mall_cart: line('shopping-cart', green),
  mall_icon_search: line('search'),
  mall_activity_close: line('circle-x', white, 1.5),
  'mall-festival-activity': wide(600, 760, '丰收节快乐', '感谢每一位种地人', 'wheat', orange),
  classify: line('layout-grid', '#666666'),
  block_icon: line('grid-2x2', '#666666'),
  list_icon: line('layout-list', '#666666'),
  screenIcon: line('funnel', '#666666'),
  // The first colour belongs to the arrow pointing up, the second to the one pointing down. Both
  // are pale here, for a column that isn't sorted.
  sort_default: () => arrows('#B9BEC3', '#B9BEC3'),
  // Ascending order colours the upper arrow and descending order, in the next entry, the lower
  // one. The order of the two arguments is all that tells them apart.
  pages_sort_asc: () => arrows(green, '#B9BEC3'),
  pages_sort_desc: () => arrows('#B9BEC3', green),
  // A white sheet with a slanted stripe pattern along its lowest 8 units. Stripes start every 40
  // units and are 24 wide, and each leans 8 to the left. Number 0 runs from x 6 at the top to -2
  // at the bottom. Number 17 starts at 686 and its right side ends at 702 on the bottom edge, so
  // 18 stripes just span the width. A wider sheet needs more of them. Even numbers are orange, odd
  // ones green.
  signImg: () => svg(702, 180, `<rect width="702" height="180" fill="#fff"/>${Array.from({ length: 18 }, (_, index) => `<path fill="${index % 2 ? '#8CD0A2' : '#FFB56B'}" d="M${index * 40 + 6} 172h24l-8 8h-24z"/>`).join('')}`, 'none'),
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
  // done builds its string at once, so it is wrapped to be drawn on request. The next key gives
  // the same picture under a second name; a change to one doesn't reach the other.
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
  // The triangle fills the half below the diagonal from the upper right to the lower left corner;
  // the other half stays clear. The tick takes 31 to 59 both ways, so it lies almost wholly on the
  // green. A larger tick would reach over the diagonal, where white lines have no ground.
  mass_success: () => svg(64, 64, `<path fill="${green}" d="M64 0v64H0z"/>${glyph('check', 31, 31, 28, white, 'none', 3.5)}`),
  reach_limit_icon: stamp('已达上限', orange),
  // A tab with words running downwards. Only its left corners are round, so the straight side can
  // lie against the right edge of a screen. The text is spread into single characters, each drawn
  // 31 units below the last: the four baselines are at 40, 71, 102 and 133. A fifth would land at
  // 164, below the picture's height of 150, so longer words need a taller tab.
  rule_entry: () => svg(72, 150, `<path fill="#000" opacity=".45" d="M20 0h52v150H20A20 20 0 0 1 0 130V20A20 20 0 0 1 20 0"/>${[...'活动规则'].map((word, index) => text(word, 38, 40 + index * 31, 26)).join('')}`),
  rule_detail: sheet('活动规则', ['1. 活动商品数量有限，售完为止。', '2. 每位会员按页面所示数量参加。', '3. 下单后48小时内从就近仓库发货。', '4. 收到商品如有问题，可申请售后。', '5. 活动疑问请联系在线客服。'], orange),
  express_logo: tile('truck', violet),
  bank_logo: disc('landmark', red),

  // After-sales
  add_picture: () => framed('camera', '添加图片'),
  // With words, framed takes its smaller icon and moves it up, which leaves room for the line of
  // text below.
  add_video: () => framed('video', '添加视频'),
  // The play sign is shifted 2 units to the right of the centre, 60 + 22 = 82 against 80, for the
  // same optical reason as in the audio buttons. Upright it is centred: 58 + 22 = 80.
  upload_mp4_img: () => svg(160, 160, `<rect width="160" height="160" rx="12" fill="#2B3036"/><circle cx="80" cy="80" r="34" fill="#fff" opacity=".25"/>${glyph('play', 60, 58, 44, white, white)}`),
  pages_delete_img: disc('x', red),
  'aftersale-step': disc('check', green),
  afterservice_order_wait: lit('clock', '#FF6A1F'),
  afterservice_order_finish: lit('circle-check', '#40A271'),
  afterservice_order_cancel: lit('circle-x', '#888888'),
  sale_return: lit('package-minus', orange),
  sale_exchange: line('repeat', green),
  personal_return_good: tile('undo-2', orange),
  personal_exchange_good: tile('repeat', green),
  experience_status_icon: tag('体验中', green),
  feedback_status_icon: tag('已反馈', sky),
  refund_status_icon: tag('已退款', orange),
  timeout_status_icon: tag('已超期', grey),
  smiling_face_icon: art('smiling-face-with-smiling-eyes'),
  crying_face_icon: art('crying-face'),

  // Coupons, addresses and notices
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
  notice_weather: tile('cloud-sun-rain', '#5B9BE8'),

  // The member
  user_default: () => svg(200, 200, '<rect width="200" height="200" fill="#D5EEDD"/><circle cx="100" cy="80" r="36" fill="#fff"/><path fill="#fff" d="M30 190c0-44 30-66 70-66s70 22 70 66v10H30z"/>'),
  // Fills the whole 256 square, without a margin; project_logo draws the same artwork at 128.
  logo: () => svg(256, 256, emoji('logo', 0, 0, 256)),
  // The white disc under the orange one leaves a rim of 3 units, 31 against 28, which sets the
  // badge off from a picture beneath it. The y of a text is its baseline, so it is 12 below the
  // centre to make a character of size 34 look centred.
  teacher_icon: () => svg(64, 64, `<circle cx="32" cy="32" r="31" fill="#fff"/><circle cx="32" cy="32" r="28" fill="${orange}"/>${text('师', 32, 44, 34, white, 'middle', 800)}`),
  login_head_bg: ground(750, 620, ['#A9E0BA', '#E4F6EA', 'clear'], '<circle cx="640" cy="90" r="190" fill="#fff" opacity=".25"/><circle cx="640" cy="90" r="120" fill="#fff" opacity=".3"/>'),
  login_phone_checked: disc('check'),
  // The warning sign is drawn last because it must cover part of the figure. The figure takes x 90
  // to 260 and y 30 to 200, the sign starts at (204, 112) and so lies over its lower right part.
  delete_account_notice: () => svg(360, 220, `<ellipse cx="180" cy="200" rx="120" ry="14" fill="#F6E3DA"/>${emoji('bust-in-silhouette', 90, 30, 170)}${emoji('warning', 204, 112, 84)}`),
  platform_phone: disc('phone'),
  registerIco: lit('file-user', green),
  privacyIco: lit('shield-check', sky),
  identify_icon: lit('id-card', orange),
  versionUp: lit('circle-arrow-up', violet),
  // The green tick of done again, so a change there shows here and in the entries for payment and
  // approval.
  icon_success: () => done(green),
  // The heart comes second so that it lies on the envelope's upper right corner: the envelope
  // reaches x 160, the heart starts at 132.
  icon_suggestion: () => svg(200, 180, `${emoji('incoming-envelope', 10, 20, 150)}${emoji('red-heart', 132, 6, 56, 12)}`),
  bgimg_suggestion: ground(750, 560, ['#BFE8CB', '#EAF7EE', 'clear']),
  'my-service_bgimg': ground(750, 260, ['#DFF4E5', '#FFF1DF'], '', 'across'),
  statistics_bg: ground(750, 900, ['#8FD6A5', '#E9F7ED', '#F5F6F7']),
  my_bg1: ground(750, 460, ['#A5DFB7', '#E3F5E9'], hills(750, 460, '#ffffff', 0.45)),
  my_bg2: ground(750, 460, ['#FFD6A6', '#FFF1DF'], hills(750, 460, '#ffffff', 0.45)),
  my_card_bgimg: ground(702, 130, ['#FFF0CF', '#FFDF9E'], '<circle cx="640" cy="20" r="90" fill="#fff" opacity=".35"/>', 'across'),
  my_plan_img: wide(702, 170, '名师计划', '教农友种好地，还有服务收益', 'man-teacher-light', orange),
  my_plan1: wide(750, 560, '名师计划', '把您的经验教给更多农友', 'man-teacher-light', orange),
  my_plan2: sheet('您能得到', ['按次计算的服务收益', '平台认证的名师身份', '农资产品优先试用', '线下交流与培训机会'], orange),
  my_plan3: sheet('我们邀请', ['有十年以上种植经验的能手', '农技站、农科院的技术人员', '愿意在线回答农友提问的您'], green),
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
  my_customer: tile('headset', teal),

  // Accounts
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
  // This and the next two entries show the states of one check with the same shape. Colour and
  // icon alone differ; here the icon is left out, and done falls back to its tick.
  my_examine_success: () => done(green),
  // The second argument replaces the default tick. Without it, a pending state would show an
  // orange tick and read as finished.
  my_examine_treat: () => done(orange, 'hourglass'),
  // Both arguments matter here too: red alone would still carry the tick.
  my_examine_fail: () => done(red, 'x'),
  account_add_bank_card: ground(702, 220, ['#E4574B', '#F58B5C'], `<circle cx="600" cy="40" r="150" fill="#fff" opacity=".12"/>${glyph('landmark', 540, 60, 130, '#ffffff44')}`, 'across'),
  // An empty card: the chip and two pale bars stand where a real card has its details, and no text
  // is drawn. The outline lies 4 units inside the picture, because half of its line of 4 falls
  // outside the rect and would otherwise be cut off at the edge.
  account_bank_card: () => svg(560, 340, `<rect x="4" y="4" width="552" height="332" rx="26" fill="#F1F8F3" stroke="#8CCBA0" stroke-width="4" stroke-dasharray="16 12"/><rect x="44" y="70" width="72" height="52" rx="10" fill="#F5D48A"/><g fill="#D3E9DA"><rect x="44" y="240" width="300" height="22" rx="11"/><rect x="44" y="280" width="180" height="18" rx="9"/></g>`),
  account_upload: disc('camera'),

  // Points, ranks and invitations
  account_bg: ground(702, 300, ['#1E9E4A', '#6CC787'], hills(702, 300), 'across'),
  bg_question: line('circle-question-mark', white),
  member_rank1: rank('#8B9198', 'seedling'),
  member_rank2: rank('#95AED5', 'herb'),
  member_rank3: rank('#F69127', 'sunflower'),
  member_rank4: rank('#80B1F4', 'wheat'),
  member_rank5: rank('#A487F0', 'trophy'),
  member_rank6: rank('#E4B692', 'crown'),
  rank_badge1: art('seedling'),
  rank_badge2: art('herb'),
  rank_badge3: art('sunflower'),
  rank_badge4: art('wheat'),
  rank_badge5: art('trophy'),
  rank_badge6: art('crown'),
  rank_icon1: tile('bell-plus', green),
  rank_icon2: tile('sprout', leaf),
  rank_icon3: tile('user-round-pen', sky),
  rank_icon4: tile('map-pin', red),
  rank_icon5: tile('send', orange),
  rank_icon7: tile('star', gold),
  rank_icon8: tile('users-round', violet),
  rank_icon9: tile('notebook-pen', teal),
  rank_icon10: tile('user-round-plus', red),
  // Both lines of text start at x 114, which is 20 right of the scroll that ends at 94. They are
  // anchored at their start, so longer words grow to the right, towards the arrow at 636. The
  // arrow is centred upright: 35 + 20 = 55, half of 110.
  rank_rules: () => svg(702, 110, `<rect width="702" height="110" rx="20" fill="#FFF3DF"/>${emoji('scroll', 24, 20, 70)}${text('等级规则', 114, 52, 32, '#8A5A1E', 'start')}${text('看看怎样升级、有什么权益', 114, 88, 23, '#B58A52', 'start', 400)}${glyph('chevron-right', 636, 35, 40, '#B58A52')}`),
  invite_bgimg: wide(750, 420, '邀请好友', '一起种好田，各得积分', 'party-popper', green),
  invite_share: wide(220, 180, '农技分享', '', 'seedling', leaf),
  invite_diary: wide(220, 180, '种植日记', '', 'notebook-with-decorative-cover', teal),
  invite_consult: wide(220, 180, '专家咨询', '', 'man-teacher-light', orange),
  invite_chat: wide(220, 180, '交流群', '', 'speech-balloon', sky),
  invite_calculator: wide(220, 180, '计算器', '', 'abacus', violet),

  // Invoices
  invoice_wait: stamp('待开票', orange),
  invoice_already: stamp('已开票', green),
  invoiced: stamp('已开票', green),
  notinvoiced: stamp('未开票', orange),
  waitImg: disc('clock', orange),
  alreadyImg: disc('check', green),
  invoice_sheet: sheet('电子发票（普通发票）', ['购买方：王大山', '项目：农资 × 1', '金额：¥ 128.00', '税额：¥ 0.00', '价税合计：壹佰贰拾捌元整'], red),

  // Photo collection and gift campaigns
  gather_bgimg: ground(750, 1500, ['#12A594', '#8ED9C9', '#F2FAF8']),
  ask_video_img1: film('disease-1', '怎样上传病虫害照片'),
  ask_video_img2: film('pest-2', '怎样拍病虫害'),
  ask_video_img3: film('disease-3', '怎样接采集任务'),
  takephoto_ask_img1: advice('垫白板拍病斑', ['specimen-2', 'seedling-3'], '看不清病斑'),
  takephoto_ask_img2: advice('光线充足', ['tomato-8', 'rain-2'], '阴雨天拍'),
  takephoto_ask_img3: advice('近拍用微距', ['wheat-1', 'field-2'], '远景用微距'),
  takephoto_ask_img4: advice('只拍作物', ['cucumber-1', 'farmer-1'], '拍到人'),
  shot_ask: line('camera', '#666666'),
  icon_hourglass: art('hourglass-not-done'),
  icon_reject: disc('x', red),
  shirt_receive_yet: stamp('已领取', orange)
}

/**
 * Being a function declaration, it is hoisted, so the table above can call it while the module
 * loads; as a const down here it would throw at that point. In empty, wide and rank the parameter
 * `art` hides this function and is a plain name of an emoji.
 */
function art(name: string): Drawing {
  // The emoji is 88 wide in a square of 96, with 4 units free on each side.
  return () => svg(96, 96, emoji(name, 4, 4, 88))
}

/** The end of something: a large tick, or another sign, with rays around it. */
function done(colour: string, icon = 'check'): string {
  // The halo comes from two translucent discs of the same colour, drawn from large to small.
  // Between radius 56 and 74 both lie on each other, which gives 1 - 0.9 × 0.84, about 0.24, while
  // the outer ring stays at 0.1. The inner disc is solid, so the white icon stands out. At 66 with
  // size 68 the icon is centred: 66 + 34 = 100.
  return svg(200, 200, `<circle cx="100" cy="100" r="92" fill="${colour}" opacity=".1"/><circle cx="100" cy="100" r="74" fill="${colour}" opacity=".16"/><circle cx="100" cy="100" r="56" fill="${colour}"/>${glyph(icon, 66, 66, 68, white, 'none', 2.6)}`)
}

/** A tile that asks for something to be added. */
function framed(icon: string, words = ''): string {
  // Empty words choose the layout. Without words the icon has size 64 at 48, so it is centred: 48
  // + 32 = 80. With words it has size 56 and moves up to y 34, ending at 90, above the text's
  // baseline at 124. `words && text(...)` gives the empty string when there are no words, so
  // nothing is added to the markup. The dashed line is 3 wide on a rect inset by 3 and so isn't
  // cut off.
  return svg(160, 160, `<rect x="3" y="3" width="154" height="154" rx="14" fill="#F8F9FA" stroke="#C4C8CC" stroke-width="3" stroke-dasharray="10 8"/>${glyph(icon, words ? 52 : 48, words ? 34 : 48, words ? 56 : 64, grey, 'none', 1.6)}${words && text(words, 80, 124, 22, grey, 'middle', 400)}`)
}

/** The two arrows of a sorted column. */
function arrows(up: string, down: string): string {
  // The arrows mirror each other around y 24: the upper one spans 8 to 21, the lower one 27 to 40,
  // with 6 units between them. The function knows nothing of the sort order; the caller shows it
  // by choosing the colours.
  return svg(48, 48, `<path fill="${up}" d="M24 8l11 13H13z"/><path fill="${down}" d="M24 40l11-13H13z"/>`)
}

/** How to put the app on the phone's first screen, with an arrow to where that begins. */
function guide(words: string, arrow: string, x: number, y: number): Drawing {
  // x and y are the upper left corner of an arrow of size 120, so x can be at most 630 and y at
  // most 600 within 750 by 720. The two entries use (590, 0) for a button at the upper right and
  // (320, 590) for one below. The logo must follow the phone to appear on its screen; both are
  // centred on x 375. The words end around y 534, so an arrow at the bottom has to start below
  // them.
  return () => svg(750, 720, `${glyph(arrow, x, y, 120, white, 'none', 1.4)}${emoji('mobile-phone', 245, 110, 260)}${emoji('logo', 337, 200, 76)}${text('放到桌面，一点就开', 375, 460, 48)}${text(words, 375, 534, 33, white, 'middle', 400)}`)
}

/** The cover of a film: a photo with its title. */
function film(subject: string, title: string): Drawing {
  // The layers go from back to front: photo, shade, strip, title. The rects name no fill and are
  // therefore black. The shade of 0.25 covers everything, and the strip of 0.45 darkens the lowest
  // 88 units further, to 1 - 0.75 × 0.55, about 0.59, so that the white title can be read on a
  // bright photo. `subject` needs the form that inner splits, such as `disease-1`.
  return () => svg(690, 388, `${inner(subject, 0, 0, 690, 388)}<rect width="690" height="388" opacity=".25"/><rect y="300" width="690" height="88" opacity=".45"/>${text(title, 30, 356, 36, white, 'start')}`)
}

/** A right and a wrong photo side by side. */
function advice(right: string, [good, bad]: [string, string], wrong: string): Drawing {
  // Draws one side, with everything placed relative to x, so that both sides look alike. The
  // frame's line is 4 wide and its rect inset by 2, so its outer edge meets the edge of the photo
  // of 338 by 250. It follows the photo, which would otherwise hide it. Under the photo, the icon
  // is centred on its disc, 33 + 13 = 46, and the words start 12 units right of the disc, which
  // ends at 66.
  const half = (subject: string, x: number, words: string, colour: string, icon: string) =>
    `${inner(subject, x, 0, 338, 250)}<rect x="${x + 2}" y="2" width="334" height="246" fill="none" stroke="${colour}" stroke-width="4"/><circle cx="${x + 46}" cy="288" r="20" fill="${colour}"/>${glyph(icon, x + 33, 275, 26, white, 'none', 3.5)}${text(words, x + 78, 299, 30, ink, 'start')}`
  // The sides fill the width: 338, a gap of 14 that ends at 352, and 338 again make 690. The first
  // subject of the pair gets the green tick and the second the red cross, so swapping them would
  // recommend the wrong photo. half runs inside the arrow function, so the photos are drawn only
  // when the picture is asked for.
  return () => svg(690, 320, half(good, 0, right, green, 'check') + half(bad, 352, wrong, red, 'x'))
}

/**
 * Places a photo inside a larger picture. photo is given a size but no position, so the nested svg
 * supplies the origin and also cuts off what reaches beyond its box. Both film and advice get
 * their photos through it.
 */
function inner(subject: string, x: number, y: number, width: number, height: number): string {
  // Splits a subject such as `tomato-8` into the name `tomato` and the variant 8. Only the first
  // two parts count, so a subject must be a name without a hyphen, one hyphen and a number. With
  // `a-b-2` the variant would be `b`, which Number turns into NaN, and so would a subject without
  // a number.
  const [name, n] = subject.split('-')
  // The `!` only quiets the type checker and tests nothing at run time. contentPicture looks a
  // name up in subjects before it calls photo; here the names are literals in the table, so a new
  // entry must use one that subjects has. The size is passed twice, to the box and to photo, and
  // both must agree for the photo to fill its box.
  return `<svg x="${x}" y="${y}" width="${width}" height="${height}">${photo(name!, Number(n), width, height)}</svg>`
}
