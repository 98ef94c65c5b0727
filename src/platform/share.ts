import { download } from './network'
import { simulatedPhone, type Outcome } from './system'

/** A card for the chat app. Type 0 is a web page, 2 a picture, 5 a card that opens a screen of the app. */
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

/** A browser offers whatever the phone can share with. */
export async function share(card: ShareRequest): Promise<Outcome> {
  const phone = await simulatedPhone?.()
  if (phone) return phone.share(card)
  try {
    await navigator.share(await browserCard(card))
    return 'success'
  } catch (error) {
    return (error as Error).name === 'AbortError' ? 'cancel' : 'fail'
  }
}

async function browserCard({ type, title, summary, imageUrl, href, miniProgram }: ShareRequest): Promise<ShareData> {
  if (type !== 2) return { title, text: summary, url: href ?? new URL(`#${miniProgram.path}`, location.href).href }
  const picture = await download(imageUrl)
  return { title, files: [new File([picture], `picture.${picture.type.split('/')[1]}`, { type: picture.type })] }
}
