import { readonly, ref } from 'vue'
import { uploadAudio, uploadBatchImg, uploadImg, uploadVideo } from '../../api/member/upload'
import { isVideo, type PickedFile } from '../../platform/files'
import { usePresence } from '../../platform/page-life'
import { RefusedError } from '../../request'
import { state } from '../../store'
import { Toast } from '../../utils/dialog-helpers'
import { uploadMasked } from '../../utils/upload'

/** A picture (2) or video (4) of a record. `url` is the complete address of its preview. */
export interface EditorMediaItem {
  ContentTypeID: 2 | 4
  url: string
  ThumbImagePath: string
  /** empty until the upload has finished */
  MediaPath: string
  MediaDuration?: number
  /** the picked file, if it is new */
  file?: PickedFile
}
export interface EditorVoiceItem {
  url: string
  /** empty until the upload has finished */
  MediaPath: string
  MediaDuration: number
  /** the spoken text */ DiaryContent?: string
  /** the recording, if it is new */
  file?: PickedFile
}
type Missing<Item> = Item & { file: PickedFile }

/**
 * Uploads the new files of a record. After a network error they stay in the record, and are uploaded again by a tap or when
 * the record is saved.
 */
export function useUploads(record: { fileList: EditorMediaItem[]; AudioList: EditorVoiceItem[] }, isPost: boolean) {
  const isHere = usePresence()
  const target = (itemname: string) => ({ servicename: 'share', itemname })
  const missingOf = <Item extends EditorMediaItem | EditorVoiceItem>(items: Item[]) =>
    items.filter((item): item is Missing<Item> => Boolean(item.file) && !item.MediaPath)

  async function sendPictures(pictures: Missing<EditorMediaItem>[]): Promise<void> {
    const { Data } = await uploadBatchImg({
      ...target(isPost ? 'postimg' : 'diarypic'),
      pic: pictures.map(({ file }) => file.blob)
    })
    pictures.forEach((picture, index) => {
      const { ThumbImagePath = '', FilePath = '' } = Data[index] ?? {}
      Object.assign(picture, { ThumbImagePath, MediaPath: FilePath })
    })
    if (pictures.some(({ MediaPath }) => !MediaPath)) Toast('图片上传失败，请重试')
  }

  async function sendVideo(video: Missing<EditorMediaItem>): Promise<void> {
    if (!isVideo(video.file)) return
    video.ThumbImagePath ||= (
      await uploadImg({ ...target('diarypic'), pic: video.file.cover.blob })
    ).Data.ThumbImagePath
    if (!isHere()) return
    const stored = await uploadMasked(
      { action: uploadVideo, name: 'video', file: video.file },
      { MemberID: state.MemberID, ...target(isPost ? 'posvideo' : 'diaryvideo') }
    )
    video.MediaPath = stored?.FilePath ?? ''
  }

  async function sendVoice(voice: Missing<EditorVoiceItem>): Promise<void> {
    const stored = await uploadMasked(
      { action: uploadAudio, name: 'audio', file: voice.file },
      { MemberID: state.MemberID, ...target('diaryaudio') }
    )
    voice.MediaPath = stored?.FilePath ?? ''
  }

  /** Removes refused files from the record. */
  const removeRefused = (refused: (EditorMediaItem | EditorVoiceItem)[]) => (error: unknown) => {
    if (error instanceof RefusedError) {
      record.fileList = record.fileList.filter(item => !refused.includes(item))
      record.AudioList = record.AudioList.filter(item => !refused.includes(item))
    }
    throw error
  }

  /** Uploads all new files. Stops at the first failure, because the others would probably fail too. */
  async function sendAll(): Promise<void> {
    const pictures = missingOf(record.fileList).filter(({ ContentTypeID }) => ContentTypeID === 2)
    if (pictures.length) await sendPictures(pictures).catch(removeRefused(pictures))
    for (const item of [...missingOf(record.fileList), ...missingOf(record.AudioList)]) {
      // Leaving the editor cancels the remaining uploads.
      if (!isHere()) return
      await ('ThumbImagePath' in item ? sendVideo(item) : sendVoice(item)).catch(removeRefused([item]))
      if (!item.MediaPath) return
    }
  }

  const isUploading = ref(false)
  const hasMissing = () => missingOf(record.fileList).length + missingOf(record.AudioList).length > 0

  /** Returns true if all files have been uploaded. Failures have already been reported to the user. */
  async function upload(): Promise<boolean> {
    if (!hasMissing()) return true
    isUploading.value = true
    try {
      await sendAll()
      return !hasMissing()
    } catch (error) {
      console.error('upload', error)
      return false
    } finally {
      isUploading.value = false
    }
  }

  return { upload, isUploading: readonly(isUploading) }
}
