import { createRequire } from 'node:module'

/** Pictures are SVG text. The functions below return parts of one, which `svg` puts together. */
export const green = '#1E9E4A',
  orange = '#FF8A1F',
  grey = '#999999',
  ink = '#333333',
  white = '#FFFFFF'
export const red = '#F0483E',
  sky = '#2F8FE5',
  violet = '#8A63E6',
  gold = '#F2A516',
  teal = '#12A594',
  leaf = '#5DB53B'

interface IconSet {
  icons: Record<string, { body: string } | undefined>
}

// The icon sets are several megabytes of JSON. Node loads them with the first picture; importing them would slow Vite down.
const load = createRequire(import.meta.url)
function body(set: 'lucide' | 'fluent-emoji-flat', name: string): string {
  const icon = (load(`@iconify-json/${set}/icons.json`) as IconSet).icons[name]
  if (!icon) throw new Error(`${set} has no icon "${name}"`)
  return icon.body
}

/** Drawings that the emoji set lacks, in the same size (32 × 32) and style. */
const ownDrawings: Record<string, string> = {
  wheat: `<path stroke="#C98A12" stroke-width="1.6" fill="none" d="M16 31V8"/>${[6, 11, 16, 21]
    .map(y => `<path fill="#F5B62E" d="M16 ${y + 4}c-5 0-7-3-7-7c4 0 7 3 7 7c0-4 3-7 7-7c0 4-2 7-7 7"/>`)
    .join('')}<path fill="#FFCF5C" d="M16 1c3 3 3 6 0 9c-3-3-3-6 0-9"/>`,
  cotton:
    '<path stroke="#7A5230" stroke-width="2" fill="none" d="M16 22v9"/><path fill="#5DB53B" d="M16 29c5 0 8-2 9-6c-5 0-8 2-9 6"/><g fill="#fff" stroke="#E3E8EE" stroke-width=".6"><circle cx="10" cy="14" r="6.5"/><circle cx="22" cy="14" r="6.5"/><circle cx="16" cy="8.5" r="6.5"/><circle cx="16" cy="17" r="6.5"/></g><path fill="#8A5A33" d="M7 18l5 6h8l5-6l-5 2l-4-3l-4 3z"/>',
  tea: '<path stroke="#3B8C2A" stroke-width="1.8" fill="none" d="M16 31V12"/><path fill="#7CCB4B" d="M16 13c-3-4-3-8 0-12c3 4 3 8 0 12"/><path fill="#4FA935" d="M15 20C8 20 4 15 3 8c7 1 12 5 12 12"/><path fill="#5DBB3F" d="M17 20c7 0 11-5 12-12c-7 1-12 5-12 12"/><path fill="#3F9A2D" d="M15 28c-5 1-9-1-11-5c5-1 9 1 11 5m2 0c5 1 9-1 11-5c-5-1-9 1-11 5"/>',
  rice: `<path stroke="#5DA637" stroke-width="1.6" fill="none" d="M10 31C10 16 12 6 24 6M10 31c-1-8-3-12-7-15M10 31c2-8 6-11 11-12"/>${[
    [13, 9],
    [16.5, 6],
    [20, 5],
    [23.5, 6],
    [26, 9],
    [27, 13],
    [27, 17],
    [23, 10],
    [24, 14],
    [19, 9],
    [15, 12]
  ]
    .map(([x, y]) => `<ellipse cx="${x}" cy="${y! + 1}" rx="1.6" ry="2.7" fill="#F3C242"/>`)
    .join('')}`,
  greenhouse:
    '<path fill="#D9F1F7" d="M2 27V16C2 8 8 4 16 4s14 4 14 12v11z"/><path fill="#8FD07A" d="M4 27c0-4 5-4 6-1c1-5 6-5 6 0c1-4 6-4 6 0c2-3 6-2 6 1z"/><path fill="none" stroke="#7FB7C7" stroke-width="1.2" d="M2 27V16C2 8 8 4 16 4s14 4 14 12v11zM16 4v23M9 5.5V27M23 5.5V27M2 16h28"/>',
  sprinkler:
    '<path stroke="#6B7A88" stroke-width="2" fill="none" d="M16 31V15M12 15h8"/><g fill="none" stroke="#3FA9F5" stroke-width="1.4" stroke-linecap="round" stroke-dasharray="2 2.4"><path d="M14 13C11 5 5 5 2 15M18 13c3-8 9-8 12 2M15 12c-1-5-4-8-8-9M17 12c1-5 4-8 8-9"/></g>',
  stall:
    '<path fill="#B97A3F" d="M3 12h2.5v18H3zM26.5 12H29v18h-2.5z"/><path fill="#C98F4E" d="M2 20h28v9H2z"/><path fill="#A87236" d="M2 20h28v2H2z"/><g fill="#F0483E"><circle cx="7" cy="18.5" r="2.5"/><circle cx="12" cy="18.5" r="2.5"/></g><g fill="#FFB02E"><circle cx="17" cy="18.5" r="2.5"/><circle cx="9.5" cy="16" r="2.3"/></g><g fill="#5DB53B"><circle cx="22" cy="18.5" r="2.5"/><circle cx="26" cy="18.5" r="2"/></g><path fill="#1E9E4A" d="M3 3h26l2 8a2.5 2.5 0 0 1-5 0a2.5 2.5 0 0 1-5 0a2.5 2.5 0 0 1-5 0a2.5 2.5 0 0 1-5 0a2.5 2.5 0 0 1-5 0a2.5 2.5 0 0 1-5 0z"/><path fill="#fff" d="M7.3 3h4.3L11 11a2.5 2.5 0 0 1-5 0zM16 3h4.3l.7 8a2.5 2.5 0 0 1-5 0zM24.7 3H29l2 8a2.5 2.5 0 0 1-5 0z"/>',
  'spotted-leaf':
    '<path fill="#58A83E" d="M4 28C2 12 12 3 29 3c0 17-9 27-25 25"/><path fill="#6DBF4B" d="M4 28L29 3C12 3 2 12 4 28"/><path stroke="#BFE39A" fill="none" d="M3 29L27 5M10 22V13M15 17V9M10 22h9M15 17h8"/><g fill="#8A5A2B" stroke="#E8CF5A"><circle cx="11" cy="15" r="2.5"/><circle cx="19" cy="9" r="2"/><circle cx="18" cy="20" r="2.8"/><circle cx="24" cy="12" r="1.6"/></g>',
  logo: '<rect width="32" height="32" rx="8" fill="#1E9E4A"/><path fill="#fff" d="M15.5 26C8 22 4.5 14 6 6c7 3 10.5 10 9.5 20"/><path fill="#FFC56E" d="M16.5 26c7.5-3 11-9 10-15.5C20 13 16.5 18 16.5 26"/>'
}

/** An emoji, or one of the drawings above, by its name. */
export const emoji = (name: string, x: number, y: number, size: number, turn = 0): string => {
  const art = `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 32 32">${ownDrawings[name] ?? body('fluent-emoji-flat', name)}</svg>`
  return turn ? `<g transform="rotate(${turn} ${x + size / 2} ${y + size / 2})">${art}</g>` : art
}

/** An icon drawn with lines, by its name. */
export const glyph = (
  name: string,
  x: number,
  y: number,
  size: number,
  colour: string,
  fill = 'none',
  weight = 2
): string =>
  `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 24 24" color="${colour}">${body('lucide', name)
    .replaceAll('fill="none"', `fill="${fill}"`)
    .replaceAll('stroke-width="2"', `stroke-width="${weight}"`)}</svg>`

export const text = (
  words: string,
  x: number,
  y: number,
  size: number,
  colour = white,
  anchor: 'start' | 'middle' | 'end' = 'middle',
  weight = 600
): string =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${colour}" text-anchor="${anchor}" font-weight="${weight}">${words}</text>`

/** A gradient with an id. "down" runs from top to bottom, "across" from left to right. */
export const fade = (id: string, way: 'down' | 'across', ...colours: string[]): string =>
  `<linearGradient id="${id}" x2="${way === 'down' ? 0 : 1}" y2="${way === 'down' ? 1 : 0}">${colours
    .map(
      (colour, index) =>
        `<stop offset="${index / (colours.length - 1)}" ${colour === 'clear' ? 'stop-color="#fff" stop-opacity="0"' : `stop-color="${colour}"`}/>`
    )
    .join('')}</linearGradient>`

/** `fit` is the SVG's preserveAspectRatio. With "none" the picture stretches with its box, as a JPEG or PNG does. */
export const svg = (width: number, height: number, content: string, fit = 'xMidYMid'): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" preserveAspectRatio="${fit}" font-family="PingFang SC,Noto Sans SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif">${fade(
    'shine',
    'down',
    '#ffffff55',
    '#ffffff00'
  )}${content}</svg>`

export interface PosterContent {
  title: string
  line?: string
  emoji: string
  colour: string
}

/** The picture of a campaign in any proportion. The text stands beside the emoji, or above it if the picture is narrow. */
export function poster(width: number, height: number, { title, line = '', emoji: art, colour }: PosterContent): string {
  const shape = height / width > 0.8 ? 'tall' : height / width > 0.45 ? 'squat' : 'wide'
  // largest font size, width and base line of the title; size of the emoji
  const [most, room, base, artSize] = {
    tall: [height * 0.12, width * 0.84, height * 0.19, Math.min(width * 0.62, height * 0.5)],
    squat: [height * 0.19, width * 0.62, height * 0.29, Math.min(height * 0.62, width * 0.46)],
    wide: [
      height * (line ? 0.27 : 0.5),
      width * 0.54,
      height * (line ? 0.47 : 0.68),
      Math.min(height * 0.78, width * 0.32)
    ]
  }[shape] as [number, number, number, number]
  const size = Math.min(most, room / title.length),
    small = Math.min(size * 0.55, (shape === 'squat' ? width * 0.44 : room) / Math.max(line.length, 1))
  const [x, anchor] = shape === 'tall' ? [width / 2, 'middle' as const] : [width * 0.06, 'start' as const]
  const [artX, artY] =
    shape === 'tall'
      ? [(width - artSize) / 2, height * 0.4]
      : [width * 0.96 - artSize, shape === 'wide' ? (height - artSize) / 2 : height * 0.95 - artSize]
  const halo = (r: number) =>
    `<circle cx="${artX + artSize / 2}" cy="${artY + artSize / 2}" r="${artSize * r}" fill="#fff" opacity=".12"/>`
  return `<rect width="${width}" height="${height}" fill="${colour}"/><rect width="${width}" height="${height}" fill="url(#shine)"/>${halo(0.68)}${halo(0.9)}
<path opacity=".07" d="M0 ${height}V${height * 0.86}Q${width * 0.3} ${height * 0.68} ${width * 0.62} ${height * 0.88}T${width} ${height * 0.84}V${height}z"/>
${emoji(art, artX, artY, artSize)}${text(title, x, base, size, white, anchor, 800)}${line && text(line, x, base + small * 1.7, small, '#ffffffdd', anchor, 500)}`
}
