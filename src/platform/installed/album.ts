import { Media } from '@capacitor-community/media'
import { Device } from '@capacitor/device'
import { phoneKind } from '../phone'

/** Returns the app's folder in an Android phone's album, and creates it first if necessary. iPhones need none. */
async function androidAlbum(): Promise<string> {
  const { androidSDKVersion = 0 } = await Device.getInfo()
  // Android deletes an app's own folder together with the app. Since version 11, apps may also write into the shared one.
  const name = androidSDKVersion < 30 ? 'Verdaqo' : '../../../Pictures/Verdaqo'
  // Fails if the folder exists.
  await Media.createAlbum({ name }).catch(() => {})
  return `${(await Media.getAlbumsPath()).path}/${name}`
}

/** Saves a picture or a video. The phone loads it itself, because a video may be too large for the page's memory. */
export async function saveToAlbum(address: string): Promise<void> {
  const file = { path: address, albumIdentifier: phoneKind === 'android' ? await androidAlbum() : undefined }
  await (/\.(mp4|mov|webm)\b/i.test(address) ? Media.saveVideo(file) : Media.savePhoto(file))
}
