import { previewPictures } from '../platform/dialogs'
import { downloadsGoTo, saveFile } from '../platform/files'
import { Loading, Toast } from './dialog-helpers'
import { isVideoPath } from './pictures'

/** Texts of the mask and of the result. */
interface Words {
  busy?: string
  done: string
  failed: string
}

/**
 * Saves the service's pictures and videos to the phone's album, and shows the result. Returns true if all are saved. Some
 * browsers cannot save pictures: then they are shown, and the user saves them with a long press.
 */
export async function saveToAlbum(addresses: string[], { busy, done, failed }: Words): Promise<boolean> {
  const place = downloadsGoTo()
  const shownPictures = place === 'album' ? [] : addresses.filter(address => !isVideoPath(address))
  const isSaved =
    place !== 'nowhere' && (await Loading(saveAll(addresses.filter(each => !shownPictures.includes(each))), busy))
  previewPictures(shownPictures)
  if (shownPictures.length) Toast('长按图片，即可保存到相册', 0, 4000)
  else Toast(isSaved ? done : failed, isSaved && 1)
  return isSaved && !shownPictures.length
}

async function saveAll(addresses: string[]): Promise<boolean> {
  let isSaved = true
  for (const address of addresses) isSaved = (await saveFile(address)) && isSaved
  return isSaved
}
