import { repeatable } from '../action'

/** Where the service stores a file, such as `servicename` "member" and `itemname` "headerimg". */
export interface StorageArea {
  servicename: string
  itemname: string
}

/** A stored picture. The `Full` paths are addresses. The others are relative: pass them to `attachment`. */
export interface UploadedPicture {
  FilePath: string
  FileFullPath: string
  ThumbImagePath: string
  ThumbImageFullPath: string
}

// Pass blobs: `file-request.ts` converts them to data URLs. The timeout is long, because on a slow connection the last
// part arrives long after the phone has sent it.
const timeout = 100000
export const uploadImg = repeatable<StorageArea & { pic: Blob }, UploadedPicture>(
  'api/v4/upload',
  'tarvex.upload.imgbase64',
  { timeout }
)
/** The reply has the pictures in the same order. */
export const uploadBatchImg = repeatable<StorageArea & { pic: Blob[] }, UploadedPicture[]>(
  'api/v4/upload',
  'tarvex.upload.batchimgbase64',
  { timeout }
)
export const uploadImgV3 = repeatable<StorageArea & { pic: Blob }, { path: string }>(
  'api/v3/upload',
  'quelmora.uploadimgbybase64',
  { timeout }
)

// Send these with `$pubUploadFile`, which adds the file.
interface UploadedMedia {
  FilePath: string
  FileFullPath: string
}
type MemberArea = StorageArea & { MemberID?: number }
export const uploadVideo = repeatable<MemberArea, UploadedMedia>('api/v4/upload', 'tarvex.upload.video')
export const uploadAudio = repeatable<MemberArea, UploadedMedia>('api/v4/upload', 'tarvex.upload.audio')
/** Converts a short recording to text; empty if nothing was understood. */
export const recognizeVoice = repeatable<
  { MemberID?: number; ServiceName: 'service'; ItemName: 'consult' | 'chatgroup' },
  { AudioContent: string }
>('api/v4/recognize', 'tarvex.recognize.shortvoice')
/** Uploads the video of a review or an after-sales application. Send it with `uploadVideoFile`, which adds the file. */
export const uploadShortVideo = repeatable<StorageArea, { path: string; name: string }>(
  'api/v3/upload',
  'quelmora.uploadvedio'
)
