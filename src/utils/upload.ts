import type { Action, Reply } from '../api/action'
import { withoutBlanks } from '../api/blanks'
import { readNumbers } from '../api/numbers'
import { signFields } from '../api/sign'
import { uploadShortVideo } from '../api/member/upload'
import type { PickedFile } from '../platform/files'
import { maskUpload } from '../platform/dialogs'
import { asPlayedEverywhere } from '../platform/recording'
import { upload, type UploadWatch } from '../platform/upload'
import { getStorage } from '../platform/storage'
import { RefusedError } from '../request'
import { settings } from '../settings'
import { Toast } from './dialog-helpers'

interface UploadTarget<Fields extends object, Data> {
  action: Action<Fields, Data>
  /** the form field that contains the file */
  name: 'video' | 'audio'
  file: PickedFile
}

/**
 * Uploads a recording or a video with the fields of its action. Returns the reply's data, or nothing if it failed. Shows
 * network errors only without `watch` or with `showsErrors`. With `showsErrors` it throws if the service refuses.
 */
export async function $pubUploadFile<Fields extends object, Data>(
  target: UploadTarget<Fields, Data>,
  fields: Fields,
  watch?: UploadWatch & { showsErrors?: boolean }
): Promise<Data | undefined> {
  const form = {
    ...settings.publicParams,
    ClientID: getStorage('ClientID') ?? '',
    DeviceType: getStorage('DeviceType') ?? '',
    Action: target.action.action,
    ...fields
  }
  const reply = await sendFile(target, form, watch)
  if (reply?.Status === 'Success') return reply.Data
  if (reply || !watch || (watch.showsErrors && !watch.signal.aborted)) Toast(reply ? reply.ErrMsg : '未连接到服务器')
  const { endpoint: url, action } = target.action
  if (reply && watch?.showsErrors) throw new RefusedError(reply, 200, { url, action })
  return undefined
}

/** Calls `$pubUploadFile` under a mask that shows the progress and can be cancelled. */
export const uploadMasked = <Fields extends object, Data>(target: UploadTarget<Fields, Data>, fields: Fields) =>
  maskUpload(watch => $pubUploadFile(target, fields, { ...watch, showsErrors: true }))

/** Uploads the short video of a review or an after-sales application. This endpoint accepts only these fields. */
export function uploadVideoFile(file: PickedFile): Promise<{ path: string; name: string } | undefined> {
  const { action } = uploadShortVideo
  const fields = { servicename: 'member', itemname: 'license', Action: action }
  return maskUpload(async watch => {
    const reply = await sendFile({ action: uploadShortVideo, name: 'video', file }, fields, watch)
    // A refusal may contain an empty record.
    if (reply?.Data?.path) return reply.Data
    if (!watch.signal.aborted) Toast(reply?.ErrMsg || '视频上传失败，请重试')
    return undefined
  })
}

/** Browsers send every line break in a form as CR LF, so the signature must be calculated with CR LF too. */
const asSent = (value: unknown) => (typeof value === 'string' ? value.replace(/\r\n?|\n/g, '\r\n') : value)

async function sendFile<Fields extends object, Data>(
  { action, name, file }: UploadTarget<Fields, Data>,
  fields: Record<string, unknown>,
  watch?: UploadWatch
): Promise<Reply<Data> | undefined> {
  const form = Object.fromEntries(Object.entries(fields).map(([field, value]) => [field, asSent(value)]))
  try {
    const { blob, name: fileName } = name === 'audio' ? await asPlayedEverywhere(file, watch?.signal) : file
    const { text } = await upload(
      `${settings.baseUrl}/${action.endpoint}`,
      { name, blob, fileName },
      { ...form, Sign: signFields(form, settings.SecretKey) },
      watch
    )
    return withoutBlanks(readNumbers(JSON.parse(text) as Reply<Data>))
  } catch (error) {
    console.error('upload', action.action, error)
    return undefined
  }
}
