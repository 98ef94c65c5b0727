import { ref } from 'vue'
import type { Reply } from '../../api/action'
import { editProfile, type ProfileChange } from '../../api/member/member'
import { uploadImg } from '../../api/member/upload'
import { pickPictures } from '../../platform/files'
import { RefusedError } from '../../request'
import { setStates } from '../../store'
import { Alert, Toast } from '../../utils/dialog-helpers'
import { useSubmission } from '../use-submission'

const largestPicture = 5 * 2 ** 20

/** The form for the member's nickname and picture. */
export function useNameAndPicture() {
  const Nickname = ref('')
  const ImagePath = ref('')

  /** Picks and uploads a picture. It is used only after `save`. */
  async function changePicture(): Promise<void> {
    const [file] = await pickPictures()
    if (!file) return
    if (file.blob.size > largestPicture) return Toast('不可上传大于 5M 的图片')
    const { Data } = await uploadImg({ pic: file.blob, servicename: 'member', itemname: 'headerimg' })
    ImagePath.value = Data.FilePath
  }

  /** Returns false, and asks for another nickname, if it is still the automatic one: an M and digits. */
  function hasMeaning(): boolean {
    const isAutomatic = /^M\d+$/.test(Nickname.value)
    if (isAutomatic) Toast('为了更好与农户交流，请设置有含义的昵称')
    return !isAutomatic
  }

  const { submit } = useSubmission({ repeats: true })
  /** Saves nickname, picture and further `fields`. Returns nothing if that fails, after showing the reason. */
  async function save(fields?: Omit<ProfileChange, 'Nickname' | 'ImagePath'>): Promise<Reply | undefined> {
    const saved = { Nickname: Nickname.value, ImagePath: ImagePath.value }
    // Show the refusal in a dialog: a toast would disappear before the user has read the reason.
    const send = (profile: ProfileChange) =>
      editProfile(profile).catch((error: unknown) => {
        if (error instanceof RefusedError) return error.data
        throw error
      })
    const reply = await submit('保存中...', { ...saved, ...fields }, send, {
      refused: ({ ErrMsg }) => ErrMsg && Alert(ErrMsg, '提示', '我知道了')
    })
    if (reply) setStates({ curNickName: saved.Nickname, curImagePath: saved.ImagePath })
    return reply
  }

  return { Nickname, ImagePath, changePicture, hasMeaning, save }
}
