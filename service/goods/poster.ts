import QRCode from 'qrcode'
import { getPoster, makePosterCode } from '../../src/api/goods/poster'
import { finalPrice } from '../content/goods'
import { needGoods } from './goods'
import { answer, refuse } from '../host/answer'
import { perWorld } from '../host/world'
import { contentPicture } from '../pictures'
import { grey, ink, red, svg, text } from '../pictures/draw'

/** The item on each poster, and the member who recommends it. */
const codes = perWorld<{ GoodsID: number; MemberID: number }[]>(() => [])

answer(makePosterCode, ({ GoodsID }, { world, member }) => {
  needGoods(GoodsID)
  return { PosterID: codes(world).push({ GoodsID: Number(GoodsID), MemberID: member.MemberID }) }
})

/** A QR code as SVG, `size` wide. */
export function code(address: string, x: number, y: number, size: number): string {
  const { modules } = QRCode.create(address, { errorCorrectionLevel: 'M' })
  const squares = [...modules.data].flatMap((dark, place) =>
    dark ? [`M${place % modules.size} ${Math.floor(place / modules.size)}h1v1h-1z`] : []
  )
  return `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 ${modules.size} ${modules.size}" shape-rendering="crispEdges"><path d="${squares.join('')}"/></svg>`
}

answer(getPoster, ({ PosterID, Width, Height }, { world, member }) => {
  const poster = codes(world)[Number(PosterID) - 1]
  if (!poster) throw refuse('海报已失效', 'Poster_Is_Null')
  const { product, goods } = needGoods(poster.GoodsID)
  const scene = encodeURIComponent(`GoodsID=${poster.GoodsID}&InviterMemberID=${poster.MemberID}`)
  const address = new URL(`/#/page-module/product-detail/product-detail?scene=${scene}`, world.base).href
  const lines = product.name.match(/.{1,17}/g)!.slice(0, 2)
  const ImagePath = `poster/${poster.MemberID}-${PosterID}.jpg`
  const picture = svg(
    750,
    1334,
    `<rect width="750" height="1334" fill="#F3F8F4"/><rect x="40" y="130" width="670" height="1150" rx="24" fill="#fff"/>${text(
      `${member.Nickname.replace(/[<&]/g, '')}给您推荐好农资`,
      375,
      88,
      36,
      ink
    )}${contentPicture(goods.ThumbImagePath)!.replace('<svg ', '<svg x="55" y="145" ')}${lines
      .map((line, index) => text(line, 80, 850 + index * 48, 36, ink, 'start'))
      .join('')}${text(`￥${finalPrice(product, goods)}`, 80, 1010, 60, red, 'start', 800)}${code(
      address,
      460,
      1000,
      220
    )}${text('长按或扫码查看商品', 80, 1180, 30, grey, 'start', 400)}`
  )
  // The picture gets the size that the app has requested.
  world.files.set(ImagePath, {
    type: 'image/svg+xml',
    bytes: new TextEncoder().encode(
      picture.replace('width="750" height="1334"', `width="${Number(Width)}" height="${Number(Height)}"`)
    )
  })
  return { ImagePath }
})
