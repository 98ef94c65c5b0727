import { ref } from 'vue'
import type { Reply } from '../api/action'
import { editProfile, type ProfileChange } from '../api/member'
import { uploadImg } from '../api/upload'
import { $imgToBase64, pickPictures } from '../platform/files'
import { failureOf } from '../request'
import { setStates } from '../store'
import { Alert, Loading, Toast } from '../utils/dialog-helpers'

const largestPicture = 5 * 2 ** 20

/** The nickname and avatar under which others see the member, while he edits them. */
export function useNameAndPicture() {
  const Nickname = ref('')
  const ImagePath = ref('')

  /** Uploads a picture of the member's choice. It counts once it is saved. */
  async function changePicture(): Promise<void> {
    const [file] = await pickPictures()
    if (!file) return
    if (file.blob.size > largestPicture) return Toast('不可上传大于 5M 的图片')
    const { Data } = await uploadImg({ pic: await $imgToBase64(file), servicename: 'member', itemname: 'headerimg' })
    ImagePath.value = Data.FilePath
  }

  /** A new member's name, an M and digits, tells the others nothing. */
  function hasMeaning(): boolean {
    const isGiven = /^M\d+$/.test(Nickname.value)
    if (isGiven) Toast('为了更好与农户交流，请设置有含义的昵称')
    return !isGiven
  }

  /** Saves both with further fields of the profile, and tells the member of a refusal. Nothing is returned when the call failed. */
  async function save(fields?: Omit<ProfileChange, 'Nickname' | 'ImagePath'>): Promise<Reply | undefined> {
    const saved = { Nickname: Nickname.value, ImagePath: ImagePath.value }
    Loading('保存中...')
    try {
      const reply = await editProfile({ ...saved, ...fields })
      if (reply.Status === 'Success') setStates({ curNickName: saved.Nickname, curImagePath: saved.ImagePath })
      else void Alert(reply.ErrMsg, '提示', '我知道了')
      return reply
    } catch (error) {
      void Alert(failureOf(error).ErrMsg || '未连接到服务器', '提示', '我知道了')
      return undefined
    }
  }

  return { Nickname, ImagePath, changePicture, hasMeaning, save }
}
