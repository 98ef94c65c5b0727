import { readDataUrl } from './data-url'
import { showActionSheet, showLoading, showToast } from './dialogs'
import { download } from './network'
import type { PictureTask } from './picture.worker'
// Inlined into the bundle, so that photos can be picked without a network.
// oxlint-disable-next-line import/default
import PictureWorker from './picture.worker?worker&inline'
import { withPurpose } from './permissions'
import { isInstalled, loadPhone, phoneKind } from './phone'
import { lengthOf, reach } from './sound'
import { topPage } from './stack'
import { askWorker } from './worker'

/** A picture, video or sound that the user has picked or recorded. */
export interface PickedFile {
  /** object URL for showing the file */
  url: string
  blob: Blob
  name: string
  /** media type, such as "image/jpeg" */
  type: string
}
export interface PickedVideo extends PickedFile {
  /** seconds */
  duration: number
  cover: PickedFile
}

interface PickOptions {
  /** how many files can be picked; further ones are dropped */
  count?: number
  /** "camera" opens the camera directly; otherwise the browser decides whether it offers the camera, too */
  source?: 'album' | 'camera'
  /** keeps the pictures as they are; otherwise large ones are reduced */
  original?: boolean
}

// Call these directly from a tap, otherwise the browser opens no picker. If the user cancels, they return an
// empty list; in older browsers they never return.

export const pickPictures = (options: PickOptions = {}): Promise<PickedFile[]> => unlessLeft(pick('image/*', options))
export const pickVideo = (): Promise<PickedVideo[]> => unlessLeft(pick('video/*', {}) as Promise<PickedVideo[]>)
/** Picks pictures and videos for a chat message, which is sent even if the user leaves the chat while they are being read. */
export const pickMedia = (options: PickOptions = {}): Promise<(PickedFile | PickedVideo)[]> =>
  pick('image/*,video/*', options)
export const isVideo = (file: PickedFile): file is PickedVideo => 'cover' in file

/** Returns an empty list if the user leaves the screen while the files are being read: nothing must happen on the next screen. */
export async function unlessLeft<Picked>(reading: Promise<Picked[]>): Promise<Picked[]> {
  const page = topPage.value
  const picked = await reading
  return page === topPage.value ? picked : []
}

const isAndroidApp = isInstalled && phoneKind === 'android'

async function pick(accept: string, { count = 1, source, original = false }: PickOptions): Promise<PickedFile[]> {
  const way = isAndroidApp ? await askWay(accept, source) : { accept, source }
  const files = way ? await chooseFiles(way.accept, count > 1, way.source === 'camera') : []
  if (files.length > count) showToast(`最多选择${count}个，已取前${count}个`)
  if (!files.length) return []
  const picked: PickedFile[] = []
  const mask = showLoading('处理中')
  const worker = new PictureWorker()
  // One after the other, because nine decoded photos may exceed the phone's memory.
  for (const file of files.slice(0, count)) {
    if (files.length > 1) mask.text = `处理中 ${files.indexOf(file) + 1}/${Math.min(files.length, count)}`
    try {
      if (!accept.includes(file.type.split('/')[0]!)) throw new Error(file.type)
      picked.push(await (file.type.startsWith('video/') ? openVideo(file) : openPicture(worker, file, original)))
    } catch {
      // Many Android phones store photos as HEIC, which most browsers cannot open.
      const isHeic = /hei[cf]/i.test(file.type + file.name)
      showToast(isHeic ? '这种照片打不开。请在相册里点开，截屏后选截图' : `无法读取“${file.name}”`, { duration: 4000 })
    }
  }
  worker.terminate()
  mask.hide()
  return picked
}

/**
 * Asks how to choose the files, if there are several ways. Other phones ask this themselves. The web view of the installed
 * Android app opens either the camera or the album, and the camera either for a picture or for a video.
 */
async function askWay(accept: string, source: PickOptions['source']) {
  const types = source === 'album' ? [] : accept.split(',')
  const ways = types.map(type => ({ name: type === 'image/*' ? '拍照' : '拍视频', accept: type, source: 'camera' }))
  if (source !== 'camera') ways.push({ name: '从相册选择', accept, source: 'album' })
  return ways.length > 1 ? ways[await showActionSheet(ways.map(({ name }) => name))] : ways[0]
}

function chooseFiles(types: string, multiple: boolean, camera: boolean): Promise<File[]> {
  const files = new Promise<File[]>(resolve => {
    // If only pictures and videos are accepted, Chrome on Android 14 offers no camera. Therefore also accept a type that no file
    // has. Chrome's name for every Android phone is "K".
    const accept = camera && navigator.userAgent.includes('; K)') ? `${types},android/allowCamera` : types
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple, hidden: true })
    if (camera) input.capture = 'environment'
    const settle = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    let isCovered = false
    document.addEventListener('visibilitychange', () => (isCovered = true), { once: true })
    input.onchange = settle
    input.oncancel = () => {
      // The camera covers the page, so without permission the page has stayed visible.
      if (camera && isAndroidApp && !isCovered) showToast('没有相机权限，请在手机设置中打开', { duration: 4000 })
      settle()
    }
    document.body.append(input)
    input.click()
  })
  return camera ? withPurpose('photo', files) : files
}

const asPicked = (blob: Blob, name: string): PickedFile => ({
  url: URL.createObjectURL(blob),
  blob,
  name,
  type: blob.type
})

async function openPicture(worker: Worker, file: File, original: boolean): Promise<PickedFile> {
  // An original picture is sent as it is and shown as a small copy.
  const task: PictureTask = { file, longestSide: original ? 800 : 1600 }
  const smaller = await ('OffscreenCanvas' in window ? askWorker<Blob | null>(worker, task) : makeSmaller(task))
  if (!smaller) throw new Error('no picture')
  if (original) return { ...asPicked(smaller, file.name), blob: file, type: file.type }
  // JPEG files are always converted, because a photo may contain the place where it was taken.
  const stays = smaller.size >= file.size && /png|gif/.test(file.type)
  return stays ? asPicked(file, file.name) : asPicked(smaller, file.name.replace(/\.\w+$/, '.jpg'))
}

/**
 * Converts a picture to JPEG, and reduces large ones. `picture.worker.ts` does the same without blocking the screen, but in
 * older browsers workers cannot draw.
 */
async function makeSmaller({ file, longestSide }: PictureTask): Promise<Blob> {
  const image = await openImage(file)
  if (file.type === 'image/gif') return file
  const { naturalWidth: width, naturalHeight: height } = image
  const scale = Math.min(1, longestSide / Math.max(width, height))
  return drawn(image, width * scale, height * scale)
}

/** Loads a picture and returns it as a JPEG file in text form, which the plugins of the phone app accept. */
export async function readPicture(address: string, longestSide: number): Promise<string> {
  return readDataUrl(await makeSmaller({ file: await download(address, 15000), longestSide }))
}

async function openImage(file: Blob): Promise<HTMLImageElement> {
  const image = Object.assign(new Image(), { src: URL.createObjectURL(file) })
  try {
    await image.decode()
    return image
  } finally {
    URL.revokeObjectURL(image.src)
  }
}

async function openVideo(file: File): Promise<PickedVideo> {
  const opened = asPicked(file, file.name)
  const player = Object.assign(document.createElement('video'), { muted: true, playsInline: true, src: opened.url })
  // Without this, iPhones load only the metadata, and "seeked" never comes.
  player.load()
  try {
    await reach(player, 'canplay')
    player.currentTime = 0.1
    await reach(player, 'seeked')
    const cover = asPicked(await drawn(player, player.videoWidth, player.videoHeight), 'cover.jpg')
    return { ...opened, cover, duration: await lengthOf(player) }
  } finally {
    player.removeAttribute('src')
    player.load()
  }
}

function drawn(source: CanvasImageSource, width: number, height: number): Promise<Blob> {
  const canvas = Object.assign(document.createElement('canvas'), {
    width: Math.round(width),
    height: Math.round(height)
  })
  const brush = canvas.getContext('2d')!
  brush.fillStyle = '#fff'
  brush.fillRect(0, 0, canvas.width, canvas.height)
  brush.drawImage(source, 0, 0, canvas.width, canvas.height)
  return new Promise((resolve, reject) => {
    canvas.toBlob(blob => (blob ? resolve(blob) : reject(new Error('no picture'))), 'image/jpeg', 0.85)
  })
}

/** Converts an SVG to JPEG, because phone albums do not show SVG files. */
async function asPhoto(file: Blob): Promise<Blob> {
  if (!file.type.startsWith('image/svg')) return file
  const image = await openImage(file)
  return drawn(image, image.naturalWidth, image.naturalHeight)
}

/**
 * Returns where `saveFile` saves files. Most web views save no downloads and report no error, just like UC, Quark and the
 * browsers of Chinese phone makers.
 */
export function downloadsGoTo(): 'album' | 'files' | 'nowhere' {
  if (isInstalled) return 'album'
  const { userAgent } = navigator
  if (/iPhone|iPad/.test(userAgent)) return userAgent.includes('Safari/') ? 'files' : 'nowhere'
  return /; wv\)|MicroMessenger|Browser\/|Quark|baidu/i.test(userAgent) ? 'nowhere' : 'album'
}

/** Saves a picture or video on the phone. Returns false if that fails. */
export async function saveFile(address: string): Promise<boolean> {
  try {
    const phone = await loadPhone?.()
    if (phone?.saveToAlbum) {
      await phone.saveToAlbum(address)
      return true
    }
    const url = URL.createObjectURL(await asPhoto(await download(address)))
    const name = decodeURIComponent(new URL(address, document.baseURI).pathname.split('/').pop() || 'verdaqo')
    Object.assign(document.createElement('a'), { href: url, download: name }).click()
    setTimeout(() => URL.revokeObjectURL(url), 60000)
    return true
  } catch {
    return false
  }
}
