import { previewPictures } from '../platform/dialogs'
import { downloadsGoTo, saveFile } from '../platform/files'
import { Loading, Toast } from './dialog-helpers'
import { isVideoPath } from './pictures'

/** What the screen says meanwhile, and of the outcome. */
interface Words {
  busy?: string
  done: string
  failed: string
}

/**
 * Saves pictures and videos of the service in the phone's album, and says what came of it. Completes with whether they
 * are there. Where only the person can put a picture there, it is shown to him.
 */
export async function saveToAlbum(addresses: string[], { busy, done, failed }: Words): Promise<boolean> {
  const place = downloadsGoTo()
  const held = place === 'album' ? [] : addresses.filter(address => !isVideoPath(address))
  const isSaved = place !== 'nowhere' && (await Loading(saveAll(addresses.filter(each => !held.includes(each))), busy))
  previewPictures(held)
  if (held.length) Toast('长按图片，即可保存到相册', 0, 4000)
  else Toast(isSaved ? done : failed, isSaved && 1)
  return isSaved && !held.length
}

async function saveAll(addresses: string[]): Promise<boolean> {
  let isSaved = true
  for (const address of addresses) isSaved = (await saveFile(address)) && isSaved
  return isSaved
}
