import { showLoading, showToast } from './dialogs'
import { download } from './network'
import type { PictureTask } from './picture.worker'
// In the bundle itself: photos are picked without a network too.
// oxlint-disable-next-line import/default
import PictureWorker from './picture.worker?worker&inline'
import { lengthOf, reach } from './sound'
import { topPage } from './stack'
import { askWorker } from './worker'

/** Files of the phone: what a person picks, how it is read, and what is saved for him. */
export interface PickedFile {
  /** an address to show it with, for as long as the app runs */
  url: string
  blob: Blob
  name: string
  /** its media type, such as "image/jpeg" */
  type: string
}
export interface PickedVideo extends PickedFile {
  /** seconds */
  duration: number
  cover: PickedFile
}

interface PickOptions {
  /** at most so many; the first ones count */
  count?: number
  /** both are offered when absent */
  source?: 'album' | 'camera'
  /** pictures stay as they are; otherwise large ones are made smaller */
  original?: boolean
}

/** Call these from a tap: browsers open no picker otherwise. A cancel gives an empty list. */
export const pickPictures = (options: PickOptions = {}): Promise<PickedFile[]> => unlessLeft(pick('image/*', options))
export const pickVideo = (): Promise<PickedVideo[]> => unlessLeft(pick('video/*', {}) as Promise<PickedVideo[]>)
/** Pictures and videos mixed; `isVideo` tells them apart. They are a message: who leaves has sent them. */
export const pickMedia = (options: PickOptions = {}): Promise<(PickedFile | PickedVideo)[]> =>
  pick('image/*,video/*', options)
export const isVideo = (file: PickedFile): file is PickedVideo => 'cover' in file

/** Who leaves a form before his pictures have been read has picked none: what follows them would follow him. */
export async function unlessLeft<Picked>(reading: Promise<Picked[]>): Promise<Picked[]> {
  const page = topPage.value
  const picked = await reading
  return page === topPage.value ? picked : []
}

async function pick(accept: string, { count = 1, source, original = false }: PickOptions): Promise<PickedFile[]> {
  const files = await chooseFiles(accept, count > 1, source === 'camera')
  if (files.length > count) showToast(`最多选择${count}个，已取前${count}个`)
  if (!files.length) return []
  const picked: PickedFile[] = []
  const mask = showLoading('处理中')
  const worker = new PictureWorker()
  // One after the other: a phone's memory does not hold nine opened photos.
  for (const file of files.slice(0, count)) {
    if (files.length > 1) mask.text = `处理中 ${files.indexOf(file) + 1}/${Math.min(files.length, count)}`
    try {
      if (!accept.includes(file.type.split('/')[0]!)) throw new Error(file.type)
      picked.push(await (file.type.startsWith('video/') ? openVideo(file) : openPicture(worker, file, original)))
    } catch {
      showToast(`无法读取“${file.name}”`)
    }
  }
  worker.terminate()
  mask.hide()
  return picked
}

function chooseFiles(accept: string, multiple: boolean, camera: boolean): Promise<File[]> {
  return new Promise(resolve => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple, hidden: true })
    if (camera) input.capture = 'environment'
    const settle = () => {
      input.remove()
      resolve([...(input.files ?? [])])
    }
    input.onchange = settle
    input.oncancel = settle
    document.body.append(input)
    input.click()
  })
}

const asPicked = (blob: Blob, name: string): PickedFile => ({
  url: URL.createObjectURL(blob),
  blob,
  name,
  type: blob.type
})

async function openPicture(worker: Worker, file: File, original: boolean): Promise<PickedFile> {
  // Of one that stays as it was taken, the smaller copy is only for showing it.
  const task: PictureTask = { file, longestSide: original ? 800 : 1600 }
  const smaller = await ('OffscreenCanvas' in window ? askWorker<Blob | null>(worker, task) : makeSmaller(task))
  if (!smaller) throw new Error('no picture')
  // Ten photos as a camera takes them are too much to show.
  if (original) return { ...asPicked(smaller, file.name), blob: file, type: file.type }
  // What a camera has taken says where that was, so only other pictures may stay as they are.
  const stays = smaller.size >= file.size && /png|gif/.test(file.type)
  return stays ? asPicked(file, file.name) : asPicked(smaller, file.name.replace(/\.\w+$/, '.jpg'))
}

/** The work of the worker where that cannot draw, as in older browsers. */
async function makeSmaller({ file, longestSide }: PictureTask): Promise<Blob> {
  const image = await openImage(file)
  if (file.type === 'image/gif') return file
  const { naturalWidth: width, naturalHeight: height } = image
  const scale = Math.min(1, longestSide / Math.max(width, height))
  return drawn(image, width * scale, height * scale)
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
  try {
    await reach(player, 'loadedmetadata')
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

/** A phone's album opens no drawings: they are saved as photos. */
async function asPhoto(file: Blob): Promise<Blob> {
  if (!file.type.startsWith('image/svg')) return file
  const image = await openImage(file)
  return drawn(image, image.naturalWidth, image.naturalHeight)
}

/** Where a file lands that is downloaded. Most web views drop it without a word. */
export function downloadsGoTo(): 'album' | 'files' | 'nowhere' {
  const { userAgent } = navigator
  if (/iPhone|iPad/.test(userAgent)) return userAgent.includes('Safari/') ? 'files' : 'nowhere'
  return userAgent.includes('; wv)') ? 'nowhere' : 'album'
}

/** Downloads a picture or video of the service for the person. */
export async function saveFile(address: string): Promise<boolean> {
  try {
    const url = URL.createObjectURL(await asPhoto(await download(address)))
    const name = decodeURIComponent(new URL(address, document.baseURI).pathname.split('/').pop() || 'verdaqo')
    Object.assign(document.createElement('a'), { href: url, download: name }).click()
    setTimeout(() => URL.revokeObjectURL(url), 60000)
    return true
  } catch {
    return false
  }
}
