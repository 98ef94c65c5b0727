import { emoji, green, orange, poster, red, sky, svg, teal, violet, type PosterContent } from './draw'
import { goodsPicture, goodsSheet, kinds } from './goods'
import type { Drawing } from './makers'
import { photo, subjects } from './photos'

/** The pictures with a fixed name, one table per subject. The keys are file names without folder and extension. */
export const tables = Object.values(
  import.meta.glob<Record<string, Drawing>>('./named/*.ts', { eager: true, import: 'default' })
)
const named: Record<string, Drawing> = Object.assign({}, ...tables)

const banners: Record<string, PosterContent> = {
  gift: { title: '满额送好礼', line: '买得多，送得多', emoji: 'wrapped-gift', colour: red },
  mass: { title: '农资大批发', line: '整箱团购，一起更省', emoji: 'package', colour: orange },
  trial: { title: '新品体验', line: '先试后买，不满意可退', emoji: 'test-tube', colour: sky },
  points: { title: '积分商城', line: '攒积分，换好物', emoji: 'coin', colour: violet },
  protect: { title: '一季植保一套齐', line: '按生长期配好，照着用就行', emoji: 'shield', colour: teal },
  drip: { title: '滴灌省水又省工', line: '一亩地，自己就能装', emoji: 'droplet', colour: sky },
  season: { title: '春耕备货节', line: '种子化肥，一站配齐', emoji: 'seedling', colour: green },
  shirt: { title: '免费领T恤', line: '传照片，送专属文化衫', emoji: 't-shirt', colour: teal },
  book: { title: '免费领好书', line: '种植技术，随手翻看', emoji: 'green-book', colour: '#5B8C2A' },
  collect: { title: '病虫害照片采集', line: '拍照片，助科研，领礼品', emoji: 'camera-with-flash', colour: teal },
  coupon: { title: '领券中心', line: '先领券，再下单', emoji: 'admission-tickets', colour: red },
  detail: { title: '商品详情', emoji: 'package', colour: green },
  weather: { title: '田间天气', line: '精确到5公里的预报', emoji: 'sun-behind-rain-cloud', colour: sky }
}

/** The faces of avatars. Avatars 1 to 30 are farmers, even numbers men and odd numbers women; 31 to 40 are teachers. */
const faces = {
  men: ['man-farmer', 'man', 'old-man', 'man-mechanic', 'boy', 'man-farmer', 'man-white-hair', 'man-cook'],
  women: [
    'woman-farmer',
    'woman',
    'old-woman',
    'woman-cook',
    'girl',
    'woman-farmer',
    'woman-white-hair',
    'woman-office-worker'
  ],
  teachers: [
    'woman-teacher',
    'man-teacher',
    'woman-scientist',
    'man-scientist',
    'woman-health-worker',
    'man-office-worker'
  ]
}
const discs = ['#CDEBD6', '#FFE3C2', '#CFE6FB', '#FBD9D6', '#E4DBF8', '#FFF0B8', '#CFEFEA']

function avatar(n: number): string {
  const of = n > 30 ? faces.teachers : n % 2 ? faces.women : faces.men
  const face = n > 30 ? of[(n - 31) % of.length]! : of[(n >> 1) % of.length]!
  return svg(
    200,
    200,
    `<rect width="200" height="200" fill="${discs[n % discs.length]}"/>${emoji(`${face}-light`, 22, 26, 156)}`,
    'none'
  )
}

/** Returns the picture with a fixed name as SVG. Only the file name without its extension counts. */
export function namedPicture(path: string): string | undefined {
  const name = path.match(/([^/]+)\.(png|jpe?g|gif)$/)?.[1]
  return name !== undefined && Object.hasOwn(named, name) ? named[name]!() : undefined
}

/**
 * Returns a picture of the content as SVG, such as `photo/tomato-2-690x460.jpg`: folder and name say what it shows, the
 * number selects a variant, and the size comes last.
 */
export function contentPicture(path: string): string | undefined {
  const [, family, name = '', number, width, height] =
    path.match(/(?:^|\/)([a-z]+)\/([a-z]*)-?(?:(\d+)(?=[-.]))?-?(?:(\d+)x(\d+))?\.(?:png|jpg)$/) ?? []
  const n = Number(number) || 1
  const size = [Number(width) || 690, Number(height) || 460] as const
  switch (family) {
    case 'photo':
      return Object.hasOwn(subjects, name) ? svg(...size, photo(name, n, ...size), 'none') : undefined
    case 'goods':
      return Object.hasOwn(kinds, name) ? goodsPicture(kinds[name]!, n, Number(width) || 640) : undefined
    case 'goodsdetail':
      return Object.hasOwn(kinds, name) ? goodsSheet(kinds[name]!, n) : undefined
    case 'avatar':
      return number ? avatar(n) : undefined
    case 'crop':
      return Object.hasOwn(subjects, name) ? svg(96, 96, emoji(subjects[name]![0]!, 6, 6, 84), 'none') : undefined
    case 'banner':
      return Object.hasOwn(banners, name) ? svg(...size, poster(...size, banners[name]!), 'none') : undefined
  }
}
