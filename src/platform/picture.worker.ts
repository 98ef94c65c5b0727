import type { Told } from './worker'

export interface PictureTask {
  file: File
  longestSide: number
}

/** Opens picked photos, and makes large ones smaller, beside the screen's thread. Answers nothing for what is no picture. */
onmessage = async ({ data }: MessageEvent<PictureTask>) => {
  postMessage({ answer: await open(data).catch(() => null) } satisfies Told<Blob | null>)
}

async function open({ file, longestSide }: PictureTask): Promise<Blob> {
  const picture = await createImageBitmap(file)
  // A moving picture would stop moving, so it stays as it is.
  if (file.type === 'image/gif') return file
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height))
  const canvas = new OffscreenCanvas(Math.round(picture.width * scale), Math.round(picture.height * scale))
  const brush = canvas.getContext('2d')!
  brush.fillStyle = '#fff'
  brush.fillRect(0, 0, canvas.width, canvas.height)
  brush.drawImage(picture, 0, 0, canvas.width, canvas.height)
  picture.close()
  return canvas.convertToBlob({ type: 'image/jpeg', quality: 0.85 })
}
