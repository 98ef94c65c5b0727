import { Media } from '@capacitor-community/media'
import { phoneKind } from '../phone'

const album = 'Verdaqo'

/** Returns the app's folder in an Android phone's album, and creates it first if necessary. iPhones need none. */
async function androidAlbum(): Promise<string> {
  // Fails if the folder exists.
  await Media.createAlbum({ name: album }).catch(() => {})
  return `${(await Media.getAlbumsPath()).path}/${album}`
}

/** Saves a picture or a video. The phone loads it itself, because a video may be too large for the page's memory. */
export async function saveToAlbum(address: string): Promise<void> {
  const file = { path: address, albumIdentifier: phoneKind === 'android' ? await androidAlbum() : undefined }
  await (/\.(mp4|mov|webm)\b/i.test(address) ? Media.saveVideo(file) : Media.savePhoto(file))
}
