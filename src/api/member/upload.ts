import { repeatable } from '../action'

/** The storage area of a file: servicename "member", itemname "headerimg" and the like. */
export interface StorageArea {
  servicename: string
  itemname: string
}

/** A stored picture. The paths are relative, for records and for `attachment`. */
export interface UploadedPicture {
  FilePath: string
  FileFullPath: string
  ThumbImagePath: string
  ThumbImageFullPath: string
}

// Hand over the files: the request client has them travel as data URLs. On a slow line the last of what the phone has let
// go is still under way for a while.
const timeout = 100000
export const uploadImg = repeatable<StorageArea & { pic: Blob }, UploadedPicture>(
  'api/v4/upload',
  'tarvex.upload.imgbase64',
  { timeout }
)
/** The reply keeps the order of the pictures. */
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

// These carry a file: $pubUploadFile sends them.
interface UploadedMedia {
  FilePath: string
  FileFullPath: string
}
type MemberArea = StorageArea & { MemberID?: number }
export const uploadVideo = repeatable<MemberArea, UploadedMedia>('api/v4/upload', 'tarvex.upload.video')
export const uploadAudio = repeatable<MemberArea, UploadedMedia>('api/v4/upload', 'tarvex.upload.audio')
/** What a short recording says; the empty text when nothing was understood. */
export const recognizeVoice = repeatable<
  { MemberID?: number; ServiceName: 'service'; ItemName: 'consult' | 'chatgroup' },
  { AudioContent: string }
>('api/v4/recognize', 'tarvex.recognize.shortvoice')
/** The short video of a review or an after-sales application; `uploadVideoFile` sends it. */
export const uploadShortVideo = repeatable<StorageArea, { path: string; name: string }>(
  'api/v3/upload',
  'quelmora.uploadvedio'
)
