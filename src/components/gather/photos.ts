import type { StoredPhoto } from '../../api/farm/gather'
import { uploadBatchImg } from '../../api/member/upload'
import { pickPictures, unlessLeft } from '../../platform/files'
import { askWorker } from '../../platform/worker'
import { RefusedError } from '../../request'
import { Loading, Toast } from '../../utils/dialog-helpers'
import { batchesOf } from './batches'
import type { PhotoFacts } from './photo.worker'
// Inlined, because an app that is open during an update could no longer load the old worker file.
// oxlint-disable-next-line import/default
import PhotoWorker from './photo.worker?worker&inline'

/** A picked photo that has not been uploaded. `isMyIphone` is true if a phone of any make took it. */
export interface PendingPhoto extends PhotoFacts {
  url: string
  blob: Blob
}

export const notOwnPhoto = '请上传本手机实际拍摄的照片'

/** Picks original photos from the album, with their `PhotoFacts`. Returns an empty list if reading these fails. */
export async function pickPhotos(count: number): Promise<PendingPhoto[]> {
  const files = await pickPictures({ count, source: 'album', original: true })
  return files.length ? unlessLeft(Loading(readAll(files), '上传中')) : []
}

async function readAll(files: Pick<PendingPhoto, 'url' | 'blob'>[]): Promise<PendingPhoto[]> {
  const worker = new PhotoWorker()
  const photos: PendingPhoto[] = []
  try {
    // One after the other, because all together may exceed the phone's memory.
    for (const { url, blob } of files) {
      const facts = await askWorker<PhotoFacts | null>(worker, blob)
      if (!facts) throw new Error('no photo')
      photos.push({ url, blob, ...facts })
    }
    return photos
  } catch (error) {
    console.error('处理图片时出错:', error)
    Toast('照片读取失败，请重新选择')
    return []
  } finally {
    worker.terminate()
  }
}

/** Logs an error. A refusal is thrown again; after a network error the caller goes on with `undefined`. */
export function ignoreNetworkError(error: unknown): undefined {
  console.error('处理图片时出错:', error)
  if (error instanceof RefusedError) throw error
  return undefined
}

/** Removes one photo for each of the digests. */
export function withoutRepeated<Photo extends { md5: string }>(photos: Photo[], digests: string[] = []): Photo[] {
  const remaining = [...photos]
  for (const digest of digests) {
    const at = remaining.findIndex(({ md5 }) => md5 === digest)
    if (at >= 0) remaining.splice(at, 1)
  }
  return remaining
}

/** Uploaded photos, which are not sent again if a later step fails. */
const stored = new WeakMap<Blob, StoredPhoto>()

/**
 * Uploads photos and returns their records in the same order. Returns `undefined` if an upload has failed, which is reported
 * to the user, or if the user has left `page`. Throws if the service refuses an upload.
 */
export async function storePhotos(
  photos: PendingPhoto[],
  itemname: 'taskimage' | 'collectorapply',
  page: { isOnTop: boolean }
): Promise<StoredPhoto[] | undefined> {
  if (!page.isOnTop) return undefined
  for (const batch of batchesOf(photos.filter(({ blob }) => !stored.has(blob)))) {
    const pic = batch.map(({ blob }) => blob)
    const reply = await uploadBatchImg({ servicename: 'share', itemname, pic }).catch(ignoreNetworkError)
    if (!reply || !page.isOnTop) return undefined
    batch.forEach(({ blob, md5 }, index) => {
      const { ThumbImagePath, FilePath } = reply.Data[index] ?? {}
      if (ThumbImagePath && FilePath)
        stored.set(blob, { ThumbImagePath, OriginalImagePath: FilePath, OriginalImageHash: md5 })
    })
  }
  const records = photos.flatMap(({ blob }) => stored.get(blob) ?? [])
  if (records.length === photos.length) return records
  Toast('照片上传失败，请重试')
  return undefined
}
