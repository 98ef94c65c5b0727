import { emoji, fade } from './draw'

/** The emoji for each subject of a photo. If there are several, the photo's number selects one. */
export const subjects: Record<string, string[]> = {
  tomato: ['tomato'],
  cucumber: ['cucumber'],
  pepper: ['hot-pepper', 'bell-pepper'],
  potato: ['potato'],
  corn: ['ear-of-corn'],
  rice: ['rice'],
  wheat: ['wheat'],
  apple: ['red-apple'],
  grape: ['grapes'],
  citrus: ['tangerine'],
  strawberry: ['strawberry'],
  watermelon: ['watermelon'],
  peanut: ['peanuts'],
  cabbage: ['leafy-green'],
  cotton: ['cotton'],
  tea: ['tea'],
  peach: ['peach'],
  pear: ['pear'],
  banana: ['banana'],
  garlic: ['garlic'],
  onion: ['onion'],
  eggplant: ['eggplant'],
  soybean: ['pea-pod'],
  carrot: ['carrot'],
  cherry: ['cherries'],
  mango: ['mango'],
  melon: ['melon'],
  kiwi: ['kiwi-fruit'],
  ginger: ['ginger-root'],
  mushroom: ['mushroom'],
  greenhouse: ['greenhouse'],
  tractor: ['tractor'],
  seedling: ['seedling'],
  irrigation: ['sprinkler'],
  field: ['house-with-garden'],
  farmer: ['man-farmer-light', 'woman-farmer-light'],
  market: ['stall'],
  rain: ['umbrella-with-rain-drops'],
  harvest: ['wheat', 'ear-of-corn', 'rice'],
  pest: ['bug', 'beetle', 'snail', 'cricket', 'lady-beetle', 'worm'],
  disease: ['spotted-leaf'],
  specimen: ['spotted-leaf']
}

const skies = [
  ['#5FB4F0', '#D8F0FC'],
  ['#8CC9F5', '#FFF3D6'],
  ['#F7A65A', '#FFE3B8'],
  ['#6FC3C9', '#E8F8EE']
]
const soils = [
  ['#8A6238', '#5FAE3A'],
  ['#7A5230', '#78BE43'],
  ['#94703F', '#4C9C33'],
  ['#8D6A45', '#8CCB50']
]

/** A number between 0 and 1 that looks random, but is always the same for the same arguments. */
const vary = (n: number, salt: number) => Math.abs(Math.sin(n * 12.9898 + salt * 78.233) * 43758.5453) % 1
const each = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('')

/** A field with furrows up to the horizon, and the sky above. */
function field(width: number, height: number, n: number, id: string, wet = false): string {
  const [sky, soil] = [wet ? ['#7C92A6', '#C3D0D8'] : skies[n % 4]!, soils[(n >> 1) % 4]!]
  const horizon = height * (0.4 + vary(n, 1) * 0.1),
    far = width * (0.3 + vary(n, 2) * 0.4),
    step = width / 5
  return `${fade(`${id}s`, 'down', ...sky)}<rect width="${width}" height="${horizon + 2}" fill="url(#${id}s)"/>
${wet ? emoji('cloud', width * 0.08, 0, horizon * 0.7) + emoji('cloud', width * 0.6, horizon * -0.1, horizon * 0.9) : `<circle cx="${width * vary(n, 3)}" cy="${horizon * 0.42}" r="${horizon * 0.16}" fill="#FFF6CF" opacity=".9"/>`}
<path fill="#6FAE7C" opacity=".75" d="M0 ${horizon}V${horizon * 0.84}Q${width * 0.2} ${horizon * 0.62} ${width * 0.45} ${horizon * 0.88}T${width} ${horizon * 0.76}V${horizon}z"/>
<rect y="${horizon}" width="${width}" height="${height - horizon}" fill="${soil[0]}"/>
<g fill="${soil[1]}">${each(15, index => {
    const x = far + (index - 7) * step
    return `<path d="M${far} ${horizon}L${x - step * 0.28} ${height}H${x + step * 0.28}z"/>`
  })}</g>`
}

/** Blurred leaves as the background of a close-up. */
function foliage(width: number, height: number, n: number, id: string): string {
  const shades = ['#3E8E34', '#6DB545', '#A5D66A', '#2F7A3A']
  return `${fade(`${id}f`, 'down', '#8CC95A', '#2F7A3A')}<rect width="${width}" height="${height}" fill="url(#${id}f)"/>${each(
    16,
    index =>
      `<circle cx="${vary(n, index) * width}" cy="${vary(n, index + 40) * height}" r="${(0.06 + vary(n, index + 80) * 0.14) * width}" fill="${shades[index % 4]}" opacity=".35"/>`
  )}`
}

/** A large leaf with veins. `marks` are the spots or bites on it. */
function bigLeaf(width: number, height: number, n: number, marks: string): string {
  return `<svg x="${width * 0.04}" y="${height * 0.04}" width="${width * 0.92}" height="${height * 0.92}" viewBox="0 0 200 200"><g transform="rotate(${-50 + vary(n, 5) * 40} 100 100)">
<path fill="#58A83E" d="M6 100C30 30 120 10 194 100C120 190 30 170 6 100"/><path fill="#6DBF4B" d="M6 100C30 30 120 10 194 100z"/>
<path fill="none" stroke="#BFE39A" stroke-width="2.5" d="M0 100H190M50 100L80 48M90 100L122 50M128 100L152 66M50 100L80 152M90 100L122 150M128 100L152 134"/>${marks}</g></svg>`
}

const spots = (n: number) =>
  each(9 + (n % 4), index => {
    const [x, y, r] = [40 + vary(n, index) * 115, 62 + vary(n, index + 20) * 76, 4 + vary(n, index + 60) * 7]
    return `<circle cx="${x}" cy="${y}" r="${r * 1.5}" fill="#E8CF5A" opacity=".8"/><circle cx="${x}" cy="${y}" r="${r}" fill="#9A6430"/><circle cx="${x + r * 0.2}" cy="${y}" r="${r * 0.5}" fill="#6B4420"/>`
  })
const bites = (n: number) =>
  each(
    6,
    index =>
      `<ellipse cx="${40 + vary(n, index) * 115}" cy="${62 + vary(n, index + 20) * 76}" rx="${4 + vary(n, index + 9) * 6}" ry="5" fill="#2F7A3A"/>`
  )

/** The content of a photo. The number `n` varies the scene. */
export function photo(subject: string, n: number, width: number, height: number): string {
  const arts = subjects[subject] ?? subjects.seedling!,
    art = arts[n % arts.length]!,
    id = `${subject}${n}`
  const size = Math.min(width, height)
  const shadow = (x: number, y: number, r: number) =>
    `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${r * 0.16}" opacity=".25"/>`
  if (subject === 'specimen')
    return `<rect width="${width}" height="${height}" fill="#F4F5F6"/>${bigLeaf(width, height, n, spots(n))}`
  if (subject === 'disease') return foliage(width, height, n, id) + bigLeaf(width, height, n, spots(n))
  if (subject === 'pest') {
    return (
      foliage(width, height, n, id) +
      bigLeaf(width, height, n, bites(n)) +
      emoji(art, width * 0.5 - size * 0.2, height * 0.5 - size * 0.2, size * 0.4, vary(n, 7) * 80 - 40)
    )
  }
  const single = ['farmer', 'market', 'tractor', 'greenhouse', 'irrigation', 'rain', 'field'].includes(subject)
  if (!single && subject !== 'harvest' && n % 3 === 1) {
    // a close-up of a few fruits
    const big = size * 0.56,
      x = (width - big) / 2,
      y = (height - big) / 2
    return (
      foliage(width, height, n, id) +
      emoji('herb', x - big * 0.3, y - big * 0.34, big * 0.9, -30) +
      emoji('herb', x + big * 0.5, y - big * 0.3, big * 0.9, 40) +
      emoji(art, x - big * 0.5, y + big * 0.24, big * 0.78, -14) +
      emoji(art, x + big * 0.68, y + big * 0.2, big * 0.78, 16) +
      emoji(art, x, y, big)
    )
  }
  if (subject === 'harvest' || (!single && n % 3 === 2)) {
    // a crate with the harvest
    const crate = size * 0.84,
      x = (width - crate) / 2,
      y = height * 0.56,
      one = crate * 0.36
    return (
      field(width, height, n, id) +
      shadow(width / 2, y + crate * 0.4, crate * 0.56) +
      each(3, index => emoji(art, x + crate * (0.13 + index * 0.2), y - one * 0.95, one, index * 30 - 30)) +
      each(4, index => emoji(art, x + crate * (0.02 + index * 0.2), y - one * 0.55, one, 20 - index * 14)) +
      `<g fill="#C98F4E" stroke="#9A6630" stroke-width="${size * 0.006}"><rect x="${x}" y="${y}" width="${crate}" height="${crate * 0.17}" rx="${size * 0.012}"/><rect x="${x}" y="${y + crate * 0.2}" width="${crate}" height="${crate * 0.17}" rx="${size * 0.012}"/></g><g fill="#A87236"><rect x="${x + crate * 0.04}" y="${y}" width="${crate * 0.07}" height="${crate * 0.37}"/><rect x="${x + crate * 0.89}" y="${y}" width="${crate * 0.07}" height="${crate * 0.37}"/></g>`
    )
  }
  // the subject in a field, with smaller ones behind it
  const big = size * 0.6,
    x = width * (0.5 + (vary(n, 4) - 0.5) * 0.2) - big / 2,
    y = height * 0.94 - big
  const back = single && subject !== 'greenhouse' ? 'seedling' : art
  return (
    field(width, height, n, id, subject === 'rain') +
    each(6, index =>
      emoji(
        back,
        width * ((index % 3) * 0.36 + 0.02 + vary(n, index) * 0.06),
        height * (0.42 + Math.floor(index / 3) * 0.13),
        size * (0.13 + Math.floor(index / 3) * 0.07)
      )
    ) +
    shadow(x + big / 2, y + big * 0.97, big * 0.46) +
    emoji(art, x, y, big) +
    (subject === 'rain'
      ? `<g stroke="#fff" stroke-width="${size * 0.006}" opacity=".7">${each(40, index => `<path d="M${vary(n, index) * width} ${vary(n, index + 50) * height}l${size * -0.02} ${size * 0.07}"/>`)}</g>`
      : '')
  )
}
