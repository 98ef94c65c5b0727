import {
  recognizeVoice,
  uploadAudio,
  uploadBatchImg,
  uploadImg,
  uploadImgV3,
  uploadShortVideo,
  uploadVideo,
  type UploadedPicture
} from '../../src/api/member/upload'
import { answer, refuse } from '../host/answer'
import type { World } from '../host/world'

type Kind = 'image' | 'audio' | 'video'
const largest: Record<Kind, number> = { image: 10, audio: 10, video: 100 }
const names: Record<Kind, string> = { image: '图片', audio: '语音', video: '视频' }

/** File types by the first bytes in hex. The name and type that the sender gives may be wrong. */
const fileTypes: [RegExp, Partial<Record<Kind, string>>][] = [
  [/^ffd8ff/, { image: 'image/jpeg' }],
  [/^89504e47/, { image: 'image/png' }],
  [/^47494638/, { image: 'image/gif' }],
  [/^52494646.{8}57454250/, { image: 'image/webp' }],
  [/^52494646.{8}57415645/, { audio: 'audio/wav' }],
  [/^(494433|ff[ef])/, { audio: 'audio/mpeg' }],
  [/^4f676753/, { audio: 'audio/ogg' }],
  [/^1a45dfa3/, { audio: 'audio/webm', video: 'video/webm' }],
  [/^.{8}66747970/, { audio: 'audio/mp4', video: 'video/mp4' }]
]

/** Stores an uploaded file or a picture in a data URL, and returns its path. Refuses files of another type than `kind`. */
export async function keepFile(world: World, file: unknown, kind: Kind): Promise<string> {
  const bytes =
    file instanceof File
      ? new Uint8Array(await file.arrayBuffer())
      : new Uint8Array(Buffer.from(String(file ?? '').replace(/^data:[^,]*,/, ''), 'base64'))
  const start = Buffer.from(bytes.subarray(0, 16)).toString('hex')
  const type = fileTypes.find(([mark, types]) => types[kind] && mark.test(start))?.[1][kind]
  if (!type) throw refuse(`${names[kind]}格式不支持`)
  if (bytes.length > largest[kind] * 2 ** 20) throw refuse(`${names[kind]}不能超过${largest[kind]}M`)
  const path = `upload/${world.files.size + 1}.${type.split('/')[1]!.replace('jpeg', 'jpg').replace('mpeg', 'mp3')}`
  world.files.set(path, { type, bytes })
  return path
}

export async function keepPicture(world: World, pic: unknown): Promise<UploadedPicture> {
  const FilePath = await keepFile(world, pic, 'image')
  const FileFullPath = `${world.base}/${FilePath}`
  return { FilePath, FileFullPath, ThumbImagePath: FilePath, ThumbImageFullPath: FileFullPath }
}

answer(uploadImg, ({ pic }, { world }) => keepPicture(world, pic))
answer(uploadBatchImg, ({ pic }, { world }) => Promise.all(pic.map(one => keepPicture(world, one))))
answer(uploadImgV3, async ({ pic }, { world }) => ({ path: await keepFile(world, pic, 'image') }))

/** Stores the recording or video in the field `audio` or `video` of a form. */
async function storeRecording(world: World, fields: object, kind: 'audio' | 'video') {
  const FilePath = await keepFile(world, (fields as Record<string, unknown>)[kind], kind)
  return { FilePath, FileFullPath: `${world.base}/${FilePath}` }
}

answer(uploadVideo, (fields, { world }) => storeRecording(world, fields, 'video'))
answer(uploadAudio, (fields, { world }) => storeRecording(world, fields, 'audio'))
answer(uploadShortVideo, async (fields, { world }) => {
  const { FilePath } = await storeRecording(world, fields, 'video')
  return { path: FilePath, name: FilePath.split('/').pop()! }
})

/** There is no speech recognition: every recording gets the same text. */
answer(recognizeVoice, async (fields, { world }) => {
  await storeRecording(world, fields, 'audio')
  return { AudioContent: '番茄叶子发黄，应该怎么处理？' }
})
