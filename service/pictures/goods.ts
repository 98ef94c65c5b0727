import { emoji, fade, glyph, ink, svg, text, white } from './draw'

interface Kind {
  pack: 'bag' | 'bottle' | 'sachet' | 'roll' | 'coil' | 'board' | 'tool' | 'set'
  /** texts of the label; the picture's number chooses one */
  labels: string[]
  /** the emoji on each label; for a tool, its drawing */
  signs: string[]
  /** the advantages that the detail sheet lists */
  points: [string, string, string]
}

/** The kinds of products. `goods/fertiliser-2.jpg` shows the second label. */
export const kinds: Record<string, Kind> = {
  fertiliser: {
    pack: 'bag',
    labels: ['复合肥', '尿素', '有机肥', '水溶肥', '磷酸二铵', '硫酸钾', '菌剂', '黄腐酸钾', '硝酸钙', '调理剂'],
    signs: ['rice', 'ear-of-corn', 'seedling', 'tomato', 'wheat', 'potato', 'microbe', 'carrot', 'garlic', 'sunflower'],
    points: ['养分足，肥效长', '颗粒匀，不结块', '底肥追肥都能用']
  },
  pesticide: {
    pack: 'bottle',
    labels: ['吡虫啉', '阿维菌素', '高效氯氟', '噻虫嗪', '啶虫脒', '联苯肼酯', '螺螨酯', '氯虫苯甲酰胺', '苦参碱'],
    signs: ['bug', 'beetle', 'cricket', 'worm', 'ant', 'spider', 'spider', 'worm', 'bug'],
    points: ['触杀胃毒，双重作用', '见效快，持效长', '按标签用量，安全间隔采收']
  },
  fungicide: {
    pack: 'bottle',
    labels: ['嘧菌酯', '苯醚甲环唑', '代森锰锌', '多菌灵', '百菌清', '烯酰吗啉', '春雷霉素'],
    signs: ['microbe', 'microbe', 'microbe', 'microbe', 'microbe', 'microbe', 'microbe'],
    points: ['保护治疗，一次兼顾', '内吸传导，耐雨水冲刷', '叶斑、白粉、霜霉都管用']
  },
  herbicide: {
    pack: 'bottle',
    labels: ['草铵膦', '烟嘧磺隆', '二甲戊灵', '精喹禾灵'],
    signs: ['herb', 'herb', 'herb', 'herb'],
    points: ['除草干净，不易返青', '无风天气喷施', '远离水源和邻近作物']
  },
  foliar: {
    pack: 'bottle',
    labels: ['磷酸二氢钾', '钙镁硼锌', '氨基酸', '海藻酸', '硼肥', '螯合铁'],
    signs: ['leafy-green', 'red-apple', 'seedling', 'water-wave', 'cherry-blossom', 'leafy-green'],
    points: ['叶面吸收，见效快', '提高坐果，减少裂果', '可与多数农药混用']
  },
  seed: {
    pack: 'sachet',
    labels: ['番茄种子', '黄瓜种子', '辣椒种子', '西瓜种子', '玉米种子', '白菜种子', '甜瓜种子', '草莓苗'],
    signs: ['tomato', 'cucumber', 'hot-pepper', 'watermelon', 'ear-of-corn', 'leafy-green', 'melon', 'strawberry'],
    points: ['发芽率高，出苗齐', '抗病性强，好管理', '果形正，产量高']
  },
  tool: {
    pack: 'tool',
    labels: ['喷雾器', '修枝剪', '劳保手套', '园艺锹', '工作服'],
    signs: ['sprayer', 'shears', 'gloves', 'spade', 't-shirt'],
    points: ['用料足，结实耐用', '手感轻，干活不累', '配件齐全，一年保修']
  },
  film: {
    pack: 'roll',
    labels: ['大棚膜', '黑地膜', '银黑膜'],
    signs: ['greenhouse', 'seedling', 'sun'],
    points: ['透光好，升温快', '抗拉伸，不易破', '用后可回收']
  },
  drip: {
    pack: 'coil',
    labels: ['滴灌带', '微喷管', '滴箭套装'],
    signs: ['droplet', 'sweat-droplets', 'droplet'],
    points: ['省水省工，滴水均匀', '抗堵塞，好清洗', '水肥一体，直达根部']
  },
  regulator: {
    pack: 'sachet',
    labels: ['芸苔素', '赤霉酸', '生根粉', '矮壮素'],
    signs: ['seedling', 'grapes', 'potted-plant', 'wheat'],
    points: ['调节生长，提高抗逆', '用量少，成本低', '严格按倍数稀释']
  },
  trap: {
    pack: 'board',
    labels: ['黄色诱虫板', '蓝色诱虫板'],
    signs: ['fly', 'mosquito'],
    points: ['不用药，绿色防虫', '双面粘胶，粘性持久', '每亩挂二十到三十张']
  },
  combo: {
    pack: 'set',
    labels: ['番茄套餐', '果树套餐', '小麦套餐', '草莓套餐', '滴灌套装'],
    signs: ['tomato', 'red-apple', 'wheat', 'strawberry', 'droplet'],
    points: ['全程搭配，省心省钱', '按生长期分次使用', '专家在线指导']
  },
  gift: {
    pack: 'tool',
    labels: ['T恤', '手册', '围裙'],
    signs: ['t-shirt', 'green-book', 'gloves'],
    points: ['活动专属', '免费领取，包邮到家', '数量有限，赠完为止']
  }
}

const colours = ['#1E9E4A', '#E8552F', '#2F7FD6', '#F0A020', '#7E57C2', '#12A594']

/** A white label with an emoji and a name. `x` is its centre. */
const label = (x: number, y: number, width: number, height: number, name: string, sign: string, colour: string) =>
  `<rect x="${x - width / 2}" y="${y}" width="${width}" height="${height}" rx="10" fill="#fff"/><rect x="${x - width / 2}" y="${y + height - 18}" width="${width}" height="18" rx="6" fill="${colour}" opacity=".35"/>${emoji(
    sign,
    x - height * 0.26,
    y + 8,
    height * 0.52
  )}${text(name, x, y + height * 0.78, Math.min(height * 0.21, (width * 0.9) / name.length), ink, 'middle', 800)}`

const tools: Record<string, string> = {
  sprayer:
    '<path fill="none" stroke="#444" stroke-width="12" d="M420 300c90-10 110 70 80 150l-20 60"/><path fill="none" stroke="#888" stroke-width="12" stroke-linecap="round" d="M480 510l70-260"/><circle cx="553" cy="240" r="16" fill="#F0A020"/><rect x="200" y="190" width="230" height="350" rx="44" fill="{colour}"/><rect x="200" y="190" width="230" height="350" rx="44" fill="url(#shine)"/><rect x="252" y="148" width="126" height="52" rx="14" fill="#333"/><path fill="none" stroke="#333" stroke-width="16" d="M222 250c-64 60-64 170 0 230"/>',
  shears:
    '<g transform="rotate(32 320 320)"><path fill="#C5CDD4" d="M306 330l-36-220c60 30 84 120 74 220z"/><path fill="#9AA5AE" d="M334 330l46-190c16 70-6 150-24 196z"/><path fill="none" stroke="{colour}" stroke-width="44" stroke-linecap="round" d="M312 360c-50 50-66 120-52 190M336 360c50 50 66 120 52 190"/><circle cx="324" cy="338" r="24" fill="#555"/></g>',
  spade:
    '<g transform="rotate(28 320 320)"><rect x="304" y="110" width="32" height="280" rx="10" fill="#C98F4E"/><rect x="262" y="84" width="116" height="36" rx="18" fill="{colour}"/><path fill="#A9B4BD" d="M250 370h140v90c0 60-40 90-70 110c-30-20-70-50-70-110z"/><path fill="#fff" opacity=".3" d="M262 382h40v130c-26-20-40-40-40-70z"/></g>'
}

function packed(pack: Kind['pack'], name: string, sign: string, colour: string): string {
  const shine = (shape: string) => shape.replace('{fill}', colour) + shape.replace('{fill}', 'url(#gloss)')
  switch (pack) {
    case 'bag':
      return (
        shine(
          '<path fill="{fill}" d="M170 110q150-22 300 0q-12 40 0 90q24 160 0 340q-150 26-300 0q-24-180 0-340q12-50 0-90"/>'
        ) +
        `<path fill="none" stroke="#fff" stroke-width="5" stroke-dasharray="12 9" opacity=".8" d="M178 146q142-18 284 0"/>${label(320, 210, 236, 240, name, sign, colour)}`
      )
    case 'bottle':
      return `<rect x="268" y="92" width="104" height="76" rx="14" fill="#E9ECEF"/><path stroke="#C9CFD5" stroke-width="4" d="M290 98v64M312 98v64M334 98v64M354 98v64"/>${shine(
        '<path fill="{fill}" d="M276 168h88c0 40 76 44 76 116v240a30 30 0 0 1-30 30H230a30 30 0 0 1-30-30V284c0-72 76-76 76-116"/>'
      )}${label(320, 300, 220, 196, name, sign, colour)}`
    case 'sachet':
      return `${shine('<path fill="{fill}" d="M190 110h260l8 10v420l-8 10H190l-8-10V120z"/>')}<path stroke="#fff" stroke-width="3" opacity=".6" d="M182 142h276M182 520h276"/>${label(320, 190, 216, 250, name, sign, colour)}${text('优选 · 精装', 320, 490, 24)}`
    case 'roll':
      return `<rect x="120" y="230" width="360" height="200" fill="${colour}"/><rect x="120" y="230" width="360" height="200" fill="url(#shine)"/><ellipse cx="480" cy="330" rx="58" ry="100" fill="${colour}"/><ellipse cx="480" cy="330" rx="58" ry="100" fill="#fff" opacity=".35"/><ellipse cx="480" cy="330" rx="22" ry="40" fill="#B98A56"/><path fill="${colour}" opacity=".45" d="M120 430h360l60 90H90z"/><ellipse cx="120" cy="330" rx="40" ry="100" fill="${colour}"/>${label(300, 256, 190, 148, name, sign, colour)}`
    case 'coil':
      return `<g fill="none" stroke="#2B3036">${[210, 182, 154, 126].map(r => `<circle cx="320" cy="326" r="${r}" stroke-width="20"/>`).join('')}<path stroke-width="18" d="M530 330v190q0 30 40 30"/></g><g fill="none" stroke="${colour}" stroke-width="3">${[210, 182, 154, 126].map(r => `<circle cx="320" cy="326" r="${r}"/>`).join('')}</g><circle cx="320" cy="326" r="112" fill="${colour}"/>${label(320, 254, 158, 146, name, sign, colour)}`
    case 'board':
      return (
        [-12, 6]
          .map(
            (turn, index) =>
              `<g transform="rotate(${turn} 320 320)"><rect x="${190 + index * 30}" y="130" width="230" height="400" rx="10" fill="${name.startsWith('蓝') ? '#2F8FE5' : '#FFD21F'}" stroke="#00000022" stroke-width="3"/><circle cx="${305 + index * 30}" cy="154" r="9" fill="#fff"/></g>`
          )
          .join('') +
        [
          [280, 240],
          [380, 300],
          [300, 400],
          [390, 440],
          [340, 210],
          [260, 330]
        ]
          .map(([x, y], index) => emoji(sign, x!, y!, 38, index * 50))
          .join('')
      )
    case 'tool':
      return tools[sign]?.replaceAll('{colour}', colour) ?? emoji(sign, 130, 130, 380)
    case 'set':
      return `<svg x="20" y="70" width="420" height="480" viewBox="100 60 440 540">${packed('bag', name, sign, colour)}</svg><svg x="330" y="230" width="270" height="330" viewBox="170 60 300 520">${packed('bottle', '叶面肥', 'leafy-green', '#2F7FD6')}</svg>`
  }
}

/** The product without a background, in 640 × 640. */
function shot(kind: Kind, n: number): string {
  const at = (Math.max(n, 1) - 1) % kind.labels.length
  return `${fade('gloss', 'across', '#ffffff00', '#ffffff66', '#ffffff00', '#00000022')}<ellipse cx="320" cy="562" rx="210" ry="22" opacity=".12"/>${packed(
    kind.pack,
    kind.labels[at]!,
    kind.signs[at]!,
    colours[(n + kind.points[0].length) % colours.length]!
  )}`
}

/** The picture of a product. It is 640 high and at most 640 wide, with the product in the middle. */
export const goodsPicture = (kind: Kind, n: number, width: number): string =>
  svg(
    width,
    640,
    `${fade('wall', 'down', '#FFFFFF', '#EEF3F0')}<rect width="640" height="640" fill="url(#wall)"/><g transform="translate(${(width - 640) / 2})">${shot(kind, n)}</g>`,
    'none'
  )

/** A sheet of the product description, 750 × 1100. */
export function goodsSheet(kind: Kind, n: number): string {
  const colour = colours[(n + kind.points[0].length) % colours.length]!
  return svg(
    750,
    1100,
    `<rect width="750" height="1100" fill="#F6FAF7"/><path fill="${colour}" d="M0 0h750v560q-375 110-750 0z"/><path fill="url(#shine)" d="M0 0h750v560q-375 110-750 0z"/>
${text(kind.labels[(Math.max(n, 1) - 1) % kind.labels.length]!, 375, 110, 64, white, 'middle', 800)}${text(kind.points[0], 375, 166, 32, '#ffffffdd', 'middle', 400)}<circle cx="375" cy="414" r="212" fill="#fff" opacity=".88"/><svg x="185" y="222" width="380" height="380" viewBox="0 0 640 640">${shot(kind, n)}</svg>
${kind.points
  .map(
    (point, index) =>
      `<rect x="48" y="${680 + index * 128}" width="654" height="108" rx="20" fill="#fff"/><circle cx="110" cy="${734 + index * 128}" r="32" fill="${colour}"/>${glyph(
        ['badge-check', 'thumbs-up', 'leaf'][index]!,
        92,
        716 + index * 128,
        36,
        white
      )}${text(point, 168, 746 + index * 128, 34, ink, 'start')}`
  )
  .join('')}`,
    'none'
  )
}
