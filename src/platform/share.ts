import { settings } from '../settings'
import { copyText } from './clipboard'
import { previewPictures, showToast } from './dialogs'
import { download } from './network'
import { isInstalled, loadPhone, type Outcome } from './phone'

/**
 * A card for the chat app. Type 0 links to a web page, 2 is a picture, 5 opens a mini program, or the web page if
 * `miniProgram.id` is empty.
 */
export interface ShareRequest {
  provider: string
  scene: 'WXSceneSession' | 'WXSceneTimeline'
  type: number
  title: string
  summary: string
  imageUrl: string
  href?: string
  miniProgram: { id: string; path: string; type: 0; webUrl: string }
}

/** Opens the phone's share menu. In a browser without one it copies the link, or shows the picture for a long press. */
export async function share(card: ShareRequest): Promise<Outcome> {
  if (loadPhone) return (await loadPhone()).share(card)
  const url = addressOf(card)
  try {
    if (navigator.share) {
      await navigator.share(card.type === 2 ? await pictureOf(card) : { title: card.title, text: card.summary, url })
      return 'success'
    }
  } catch (error) {
    if ((error as Error).name === 'AbortError') return 'cancel'
  }
  if (card.type !== 2) return (await copyText(url, '链接已复制，可发送给好友')) ? 'success' : 'cancel'
  previewPictures([url])
  showToast('长按图片，即可发送给好友', { duration: 4000 })
  return 'success'
}

/** Returns the public address of what the card shows. In the installed app, `location` is only valid on this phone. */
export const addressOf = ({ type, imageUrl, href, miniProgram }: ShareRequest) =>
  type === 2
    ? imageUrl
    : href || new URL(`#${miniProgram.path}`, isInstalled ? settings.webPageUrl : location.href).href

async function pictureOf({ title, imageUrl }: ShareRequest): Promise<ShareData> {
  const picture = await download(imageUrl)
  return { title, files: [new File([picture], `picture.${picture.type.split('/')[1]}`, { type: picture.type })] }
}
