import { showToast } from './dialogs'
import { download } from './network'
import { lengthOf, reach } from './sound'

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

export interface PickOptions {
  /** at most so many; the first ones count */
  count?: number
  /** both are offered when absent */
  source?: 'album' | 'camera'
  /** pictures stay as they are; otherwise large ones are made smaller */
  original?: boolean
}

/** Call these from a tap: browsers open no picker otherwise. A cancel gives an empty list. */
export const pickPictures = (options: PickOptions = {}): Promise<PickedFile[]> => pick('image/*', options)
export const pickVideo = (options: Pick<PickOptions, 'source'> = {}): Promise<PickedVideo[]> => pick('video/*', { ...options, count: 1 }) as Promise<PickedVideo[]>
/** Pictures and videos mixed; `isVideo` tells them apart. */
export const pickMedia = (options: PickOptions = {}): Promise<(PickedFile | PickedVideo)[]> => pick('image/*,video/*', options)
export const isVideo = (file: PickedFile): file is PickedVideo => 'cover' in file

async function pick(accept: string, { count = 1, source, original = false }: PickOptions): Promise<PickedFile[]> {
  const files = await chooseFiles(accept, count > 1, source === 'camera')
  if (files.length > count) showToast(`最多选择${count}个，已取前${count}个`)
  const picked: PickedFile[] = []
  // One after the other: a phone's memory does not hold nine opened photos.
  for (const file of files.slice(0, count)) {
    try {
      if (!accept.includes(file.type.split('/')[0]!)) throw new Error(file.type)
      picked.push(await (file.type.startsWith('video/') ? openVideo(file) : openPicture(file, original)))
    } catch {
      showToast(`无法读取“${file.name}”`)
    }
  }
  return picked
}

function chooseFiles(accept: string, multiple: boolean, camera: boolean): Promise<File[]> {
  return new Promise(resolve => {
    const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple, hidden: true })
    if (camera) input.capture = 'environment'
    const settle = () => {
      input.remove()
      resolve([...input.files ?? []])
    }
    input.onchange = settle
    input.oncancel = settle
    document.body.append(input)
    input.click()
  })
}

const asPicked = (blob: Blob, name: string): PickedFile => ({ url: URL.createObjectURL(blob), blob, name, type: blob.type })

const longestSide = 1600

/** A moving picture would stop moving, so it stays as it is. */
async function openPicture(file: File, original: boolean): Promise<PickedFile> {
  const picture = await createImageBitmap(file)
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height))
  const smaller = original || file.type === 'image/gif' ? file : await drawn(picture, picture.width * scale, picture.height * scale)
  picture.close()
  return smaller.size < file.size ? asPicked(smaller, file.name.replace(/\.\w+$/, '.jpg')) : asPicked(file, file.name)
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
  const canvas = Object.assign(document.createElement('canvas'), { width: Math.round(width), height: Math.round(height) })
  const brush = canvas.getContext('2d')!
  brush.fillStyle = '#fff'
  brush.fillRect(0, 0, canvas.width, canvas.height)
  brush.drawImage(source, 0, 0, canvas.width, canvas.height)
  return new Promise((resolve, reject) => {
    canvas.toBlob(blob => (blob ? resolve(blob) : reject(new Error('no picture'))), 'image/jpeg', 0.85)
  })
}

/** The bytes of a picked or recorded file, or of one at an address. The error's text says what went wrong. */
export async function readFileBase64(file: Pick<PickedFile, 'blob'> | string): Promise<{ base64: string; arrayBuffer: ArrayBuffer }> {
  const fail = (text: string, log: string) => (error: unknown): never => {
    console.error(log, error)
    throw new Error(text, { cause: error })
  }
  if (typeof file === 'string' && !URL.canParse(file)) fail('文件路径无效', '解析文件路径失败:')(file)
  const blob = typeof file === 'string' ? await download(file).catch(fail('无法获取文件', '获取文件对象失败:')) : file.blob
  const dataUrl = await readDataUrl(blob).catch(fail('文件读取失败', '文件读取失败:'))
  return { base64: dataUrl.slice(dataUrl.indexOf(',') + 1), arrayBuffer: await blob.arrayBuffer() }
}

function readDataUrl(blob: Blob): Promise<string> {
  return new Promise((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(reader.result as string)
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(blob)
  })
}

/** A picture as the upload actions take it. When it cannot be read, the person is told and the call is rejected. */
export async function $imgToBase64(file: Pick<PickedFile, 'blob'> | string): Promise<string> {
  try {
    return `data:image/jpeg;base64,${(await readFileBase64(file)).base64}`
  } catch (error) {
    showToast((error as Error).message)
    throw error
  }
}

/** Saves a picture or video of the service for the person. */
export async function saveToAlbum(address: string): Promise<boolean> {
  try {
    const url = URL.createObjectURL(await download(address))
    const name = decodeURIComponent(new URL(address, document.baseURI).pathname.split('/').pop() || 'verdaqo')
    Object.assign(document.createElement('a'), { href: url, download: name }).click()
    setTimeout(() => URL.revokeObjectURL(url), 60000)
    return true
  } catch {
    return false
  }
}
