import { readdirSync } from 'node:fs'
import { expect, test } from 'vitest'
import { contentPicture, namedPicture, tables } from '.'
import { documents, media } from './media'

const sources = import.meta.glob<string>(['../../src/**/*.{vue,ts}', '!**/*.{test,fixture}.*', '!**/platform/**'], {
  query: '?raw',
  import: 'default',
  eager: true
})
/** Pictures whose names the screens compute, such as `no_${imageUrl}.png`. */
const computed = `
afterservice_order_cancel.png afterservice_order_finish.png afterservice_order_wait.png ask_video_img1.png ask_video_img2.png ask_video_img3.png
block_icon.png experience_status_icon.png feedback_status_icon.png list_icon.png my_authentication.png my_bank_card.png my_bound.png my_certified.png
my_examine_fail.png my_examine_treat.png my_recharge.png my_reject.png my_review.png my_transaction.png my_wait_auth.png my_wait_cord.png
my_withdrawal.png no_address.png no_collect.png no_concern.png no_evaluate.png no_follow.png no_follow_crop.png no_goods.png no_information.png
no_invoice.png no_like.png no_logistics.png no_message.png no_note.png no_notice.png no_order.png no_record.png preview_icon_col.png
preview_icon_col1.png preview_icon_like.png preview_icon_like1.png preview_icon_view_col.png preview_icon_view_col1.png preview_icon_view_like.png
preview_icon_view_like1.png refund_status_icon.png suggestion_icon.png tabbar_home.png tabbar_home_check.png tabbar_mall.png tabbar_mall_check.png
tabbar_message.png tabbar_message_check.png tabbar_mine.png tabbar_mine_check.png tabbar_share.png tabbar_share_check.png takephoto_ask_img1.png
takephoto_ask_img2.png takephoto_ask_img3.png takephoto_ask_img4.png timeout_status_icon.png
`

/** Returns what would keep a browser from drawing an SVG: an unclosed tag, a bare "&" or an invalid number. */
function fault(svg: string | undefined): string | undefined {
  if (!svg?.startsWith('<svg xmlns="http://www.w3.org/2000/svg" width=')) return 'no picture'
  const wrong = svg.match(/.{0,40}(NaN|undefined|Infinity|&(?!#?\w+;)).{0,40}/)?.[0]
  if (wrong) return wrong
  const open: string[] = []
  for (const [tag, close, name, self] of svg.matchAll(/<(\/?)([\w:]+)(?:\s+[\w:-]+="[^"<]*")*\s*(\/?)>|</g)) {
    if (!name) return 'a broken tag'
    if (close && open.pop() !== name) return `${tag} closes another tag`
    if (!close && !self) open.push(name)
  }
  return open.length ? `${open.join(' ')} stays open` : undefined
}
const faults = (paths: string[], draw: (path: string) => string | undefined) =>
  paths.map(path => `${path}: ${fault(draw(path)) ?? 'fine'}`).filter(line => !line.endsWith(': fine'))

test('named pictures: every picture that the app uses exists, in any folder', () => {
  const written = Object.values(sources).flatMap(text => text.match(/(?<=['"])[\w-]+\.(png|jpg|gif)(?=['"])/g) ?? [])
  const asked = [...written, ...computed.trim().split(/\s+/)]
  expect(faults(asked, path => namedPicture(`static/${path}`))).toEqual([])
  const names = tables.flatMap(table => Object.keys(table))
  expect(names.filter((name, place) => names.indexOf(name) !== place)).toEqual([])
  expect(namedPicture('theme/goback.png')).toBe(namedPicture('goback.png'))
})

test('content pictures: the path determines the drawing and its size', () => {
  const subjects =
    `tomato cucumber pepper potato corn rice wheat apple grape citrus strawberry watermelon peanut cabbage cotton tea peach pear banana
    garlic onion eggplant soybean greenhouse tractor seedling pest disease irrigation farmer market rain harvest`.split(
      /\s+/
    )
  const kinds = 'fertiliser pesticide fungicide herbicide foliar seed tool film drip regulator trap combo'.split(' ')
  const numbers = Array.from({ length: 40 }, (_, index) => index + 1)
  const paths = [
    ...subjects.flatMap(subject => [
      `crop/${subject}.png`,
      ...numbers.slice(0, 8).map(n => `photo/${subject}-${n}-690x460.jpg`)
    ]),
    ...kinds.flatMap(kind => [`goodsdetail/${kind}-2.jpg`, ...numbers.slice(0, 8).map(n => `goods/${kind}-${n}.jpg`)]),
    ...numbers.map(n => `avatar/${n}.jpg`),
    ...'gift mass trial points season shirt book collect coupon weather'
      .split(' ')
      .flatMap(name => [`banner/${name}-702x180.jpg`, `banner/${name}-600x760.jpg`])
  ]
  expect(faults(paths, contentPicture)).toEqual([])
  expect(new Set(paths.map(contentPicture)).size).toBeGreaterThan(paths.length * 0.9)
  for (const path of ['photo/tomato-12-360x640.jpg', 'banner/gift-360x640.jpg', 'goods/foliar-2-360x640.jpg'])
    expect(contentPicture(path)).toContain('width="360" height="640"')
  expect(contentPicture('photo/pest-3-690x460.jpg')).toBe(contentPicture('photo/pest-3-690x460.jpg'))
})

test.each([
  'nothing.png',
  'constructor.png',
  'static/',
  'photo/nothing-1-10x10.jpg',
  'goods/toString-1.jpg',
  'avatar/.jpg'
])('pictures: the path %s has none', path => {
  expect(contentPicture(path) ?? namedPicture(path)).toBeUndefined()
})

test('media files: the list names exactly the files in the folder', () => {
  expect(readdirSync(new URL('media', import.meta.url)).sort()).toEqual(Object.keys({ ...media, ...documents }).sort())
})
