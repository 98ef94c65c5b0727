import { emoji, fade, glyph, green, grey, ink, poster, red, svg, text, white } from './draw'
import { photo } from './photos'

export type Drawing = () => string

/** An icon drawn with lines. */
export const line =
  (icon: string, colour = ink, weight = 2): Drawing =>
  () =>
    svg(48, 48, glyph(icon, 2, 2, 44, colour, 'none', weight))
/** A filled icon, for something chosen, liked or switched on. */
export const full =
  (icon: string, colour = green): Drawing =>
  () =>
    svg(48, 48, glyph(icon, 2, 2, 44, colour, colour))
/** An icon drawn with lines and lightly filled with the same colour. */
export const lit =
  (icon: string, colour = green): Drawing =>
  () =>
    svg(48, 48, glyph(icon, 2, 2, 44, colour, `${colour}33`))
/** A white icon on a coloured square, for menu entries. */
export const tile =
  (icon: string, colour = green): Drawing =>
  () =>
    svg(
      96,
      96,
      `<rect x="4" y="4" width="88" height="88" rx="28" fill="${colour}"/><rect x="4" y="4" width="88" height="88" rx="28" fill="url(#shine)"/>${glyph(icon, 24, 24, 48, white, '#ffffff33')}`
    )
/** A white icon on a coloured disc. */
export const disc =
  (icon: string, colour = green): Drawing =>
  () =>
    svg(64, 64, `<circle cx="32" cy="32" r="30" fill="${colour}"/>${glyph(icon, 15, 15, 34, white, 'none', 2.4)}`)
/** A round button with an icon and a text, which floats over a screen. */
export const float =
  (icon: string, words: string, colour = green): Drawing =>
  () =>
    svg(
      140,
      140,
      `<circle cx="70" cy="74" r="64" fill="#000" opacity=".1"/><circle cx="70" cy="70" r="64" fill="#fff"/><circle cx="70" cy="70" r="58" fill="${colour}"/><circle cx="70" cy="70" r="58" fill="url(#shine)"/>${glyph(
        icon,
        46,
        24,
        48,
        white
      )}${text(words, 70, 98, 21)}`
    )
/** A rubber stamp across a card. */
export const stamp =
  (words: string, colour = grey): Drawing =>
  () =>
    svg(
      140,
      140,
      `<g transform="rotate(-18 70 70)" opacity=".85"><g fill="none" stroke="${colour}"><circle cx="70" cy="70" r="62" stroke-width="4"/><circle cx="70" cy="70" r="53" stroke-width="1.5"/><path stroke-width="2" d="M26 48h88M26 92h88"/></g>${text(
        words,
        70,
        words.length > 3 ? 79 : 81,
        words.length > 3 ? 25 : 31,
        colour,
        'middle',
        800
      )}${text('★ ★ ★', 70, 40, 13, colour)}${text('★ ★ ★', 70, 112, 13, colour)}</g>`
    )
/** A wide button of a campaign. */
export const button =
  (words: string, colour: string): Drawing =>
  () =>
    svg(
      690,
      104,
      `<rect width="690" height="104" rx="52" fill="${colour}"/><rect width="690" height="104" rx="52" fill="url(#shine)"/>${text(words, 345, 66, 40, white, 'middle', 800)}`
    )
/** A label that names a state. */
export const tag =
  (words: string, colour = green): Drawing =>
  () =>
    svg(
      words.length * 24 + 32,
      44,
      `<rect width="${words.length * 24 + 32}" height="44" rx="22" fill="${colour}" opacity=".13"/>${text(words, words.length * 12 + 16, 30, 24, colour)}`
    )
/** The picture for an empty list. */
export const empty =
  (art: string): Drawing =>
  () =>
    svg(
      360,
      260,
      `${fade('haze', 'down', '#E3F5E8', '#F6FBF7')}<path fill="url(#haze)" d="M60 210C0 190 20 90 90 80C110 20 230 10 262 70c70 0 90 110 30 140z"/><ellipse cx="180" cy="216" rx="124" ry="15" fill="#CDEBD6"/>${emoji(
        'herb',
        48,
        158,
        56
      )}${emoji('herb', 262, 168, 46, 12)}${emoji(art, 112, 72, 136)}<g fill="#9ED8B0"><circle cx="88" cy="64" r="6"/><circle cx="286" cy="52" r="9"/><circle cx="312" cy="104" r="4"/></g>`
    )
/** A wide or tall picture with a title. */
export const wide =
  (width: number, height: number, title: string, line: string, art: string, colour = green): Drawing =>
  () =>
    svg(width, height, poster(width, height, { title, line, emoji: art, colour }), 'xMidYMid slice')
/** A background that stretches with its box. */
export const ground =
  (width: number, height: number, colours: string[], more = '', way: 'down' | 'across' = 'down'): Drawing =>
  () =>
    svg(
      width,
      height,
      `${fade('ground', way, ...colours)}<rect width="${width}" height="${height}" fill="url(#ground)"/>${more}`,
      'none'
    )
/** Hills at the bottom of a background. */
export const hills = (width: number, height: number, colour = '#ffffff', opacity = 0.16) =>
  `<g fill="${colour}" opacity="${opacity}"><path d="M0 ${height}V${height * 0.7}Q${width * 0.25} ${height * 0.4} ${width * 0.55} ${height * 0.75}T${width} ${height * 0.6}V${height}z"/><path d="M0 ${height}V${height * 0.9}Q${width * 0.4} ${height * 0.6} ${width} ${height * 0.85}V${height}z"/></g>`
/** The tick in the corner of a chosen entry. It keeps its shape in a box of any proportion. */
export const corner: Drawing = () =>
  svg(
    48,
    48,
    `<path fill="${green}" d="M48 0v40a8 8 0 0 1-8 8H0z"/>${glyph('check', 22, 22, 22, white, 'none', 3.5)}`,
    'xMaxYMax'
  )
/** A label over the corner of a product's picture. */
export const mark =
  (words: string, colour: string): Drawing =>
  () =>
    svg(
      120,
      56,
      `<path fill="${colour}" d="M0 0h120v56H28A28 28 0 0 1 0 28z"/><path fill="url(#shine)" d="M0 0h120v56H28A28 28 0 0 1 0 28z"/>${text(words, 62, 39, 30)}`
    )
/** The card of a rank, without text. */
export const rank =
  (colour: string, art: string): Drawing =>
  () =>
    svg(
      640,
      300,
      `<rect width="640" height="300" rx="28" fill="${colour}"/><rect width="640" height="300" rx="28" fill="url(#shine)"/><circle cx="530" cy="140" r="150" fill="#fff" opacity=".12"/><circle cx="530" cy="140" r="105" fill="#fff" opacity=".14"/>${emoji(art, 452, 60, 156)}`
    )
/** The moving bars shown during a recording. */
const bars = (colour: string, count: number, width: number, height: number) =>
  Array.from({ length: count }, (_, index) => {
    const tall = height * (0.3 + 0.6 * Math.abs(Math.sin(index * 1.7 + 0.8))),
      step = width / count
    const beat = `<animateTransform attributeName="transform" type="scale" values="1 1;1 .35;1 1" dur="${0.7 + (index % 3) * 0.15}s" repeatCount="indefinite"/>`
    return `<g transform="translate(${step * (index + 0.5)} ${height / 2})"><rect x="${-step * 0.22}" y="${-tall / 2}" width="${step * 0.44}" height="${tall}" rx="${step * 0.22}" fill="${colour}">${beat}</rect></g>`
  }).join('')
export const voice =
  (moving: boolean): Drawing =>
  () =>
    svg(
      48,
      48,
      `<circle cx="10" cy="24" r="4" fill="${ink}"/><g fill="none" stroke="${ink}" stroke-width="4" stroke-linecap="round">${[
        'M18 15a13 13 0 0 1 0 18',
        'M27 8a23 23 0 0 1 0 32'
      ]
        .map(
          (arc, index) =>
            `<path d="${arc}">${
              moving
                ? `<animate attributeName="opacity" values="0;1;1" keyTimes="0;${0.3 + index * 0.3};1" calcMode="discrete" dur="1s" repeatCount="indefinite"/>`
                : ''
            }</path>`
        )
        .join('')}</g>`
    )
export const speaking =
  (colour: string): Drawing =>
  () =>
    svg(
      320,
      150,
      `<rect width="320" height="124" rx="28" fill="${colour}"/><path fill="${colour}" d="M140 120h40l-20 28z"/><svg x="60" y="22" width="200" height="80">${bars(white, 18, 200, 80)}</svg>`
    )
/** A sheet of paper with a heading and lines. "|" separates the columns of a line. */
export const sheet =
  (title: string, lines: string[], colour = green): Drawing =>
  () =>
    svg(
      690,
      160 + lines.length * 76,
      `<rect width="690" height="${160 + lines.length * 76}" fill="#fff"/><rect x="40" y="44" width="10" height="44" rx="5" fill="${colour}"/>${text(title, 68, 80, 38, ink, 'start', 800)}${lines
        .map(
          (words, index) =>
            `<rect x="40" y="${120 + index * 76}" width="610" height="64" rx="12" fill="${index % 2 ? '#fff' : '#F3F9F5'}"/>${words
              .split('|')
              .map((cell, column) => text(cell, 64 + column * 150, 162 + index * 76, 27, '#555', 'start', 400))
              .join('')}`
        )
        .join('')}`
    )

export function art(name: string): Drawing {
  return () => svg(96, 96, emoji(name, 4, 4, 88))
}

/** The large picture of a result: a tick or another icon on a disc. */
export function done(colour: string, icon = 'check'): string {
  return svg(
    200,
    200,
    `<circle cx="100" cy="100" r="92" fill="${colour}" opacity=".1"/><circle cx="100" cy="100" r="74" fill="${colour}" opacity=".16"/><circle cx="100" cy="100" r="56" fill="${colour}"/>${glyph(icon, 66, 66, 68, white, 'none', 2.6)}`
  )
}

/** A dashed square for adding something. */
export function framed(icon: string, words = ''): string {
  return svg(
    160,
    160,
    `<rect x="3" y="3" width="154" height="154" rx="14" fill="#F8F9FA" stroke="#C4C8CC" stroke-width="3" stroke-dasharray="10 8"/>${glyph(icon, words ? 52 : 48, words ? 34 : 48, words ? 56 : 64, grey, 'none', 1.6)}${words && text(words, 80, 124, 22, grey, 'middle', 400)}`
  )
}

/** The two arrows of a sort button. */
export function arrows(up: string, down: string): string {
  return svg(48, 48, `<path fill="${up}" d="M24 8l11 13H13z"/><path fill="${down}" d="M24 40l11-13H13z"/>`)
}

/** Instructions for adding the app to the home screen, with an arrow to the button. */
export function guide(words: string, arrow: string, x: number, y: number): Drawing {
  return () =>
    svg(
      750,
      720,
      `${glyph(arrow, x, y, 120, white, 'none', 1.4)}${emoji('mobile-phone', 245, 110, 260)}${emoji('logo', 337, 200, 76)}${text('放到桌面，一点就开', 375, 460, 48)}${text(words, 375, 534, 33, white, 'middle', 400)}`
    )
}

/** The cover of a video: a photo with a title. */
export function videoCover(subject: string, title: string): Drawing {
  return () =>
    svg(
      690,
      388,
      `${inner(subject, 0, 0, 690, 388)}<rect width="690" height="388" opacity=".25"/><rect y="300" width="690" height="88" opacity=".45"/>${text(title, 30, 356, 36, white, 'start')}`
    )
}

/** A good and a bad example of a photo, side by side. */
export function advice(right: string, [good, bad]: [string, string], wrong: string): Drawing {
  const half = (subject: string, x: number, words: string, colour: string, icon: string) =>
    `${inner(subject, x, 0, 338, 250)}<rect x="${x + 2}" y="2" width="334" height="246" fill="none" stroke="${colour}" stroke-width="4"/><circle cx="${x + 46}" cy="288" r="20" fill="${colour}"/>${glyph(icon, x + 33, 275, 26, white, 'none', 3.5)}${text(words, x + 78, 299, 30, ink, 'start')}`
  return () => svg(690, 320, half(good, 0, right, green, 'check') + half(bad, 352, wrong, red, 'x'))
}

function inner(subject: string, x: number, y: number, width: number, height: number): string {
  const [name, n] = subject.split('-')
  return `<svg x="${x}" y="${y}" width="${width}" height="${height}">${photo(name!, Number(n), width, height)}</svg>`
}
