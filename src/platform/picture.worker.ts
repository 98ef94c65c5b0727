import type { WorkerMessage } from './worker'

export interface PictureTask {
  file: Blob
  longestSide: number
}

/** Converts a picture to JPEG, and reduces large ones. Answers null if the file is not a picture. */
onmessage = async ({ data }: MessageEvent<PictureTask>) => {
  postMessage({ answer: await open(data).catch(() => null) } satisfies WorkerMessage<Blob | null>)
}

async function open({ file, longestSide }: PictureTask): Promise<Blob> {
  const picture = await createImageBitmap(file)
  // Drawing an animated picture would keep only its first frame.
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
