import { ref } from 'vue'
import { onUnload } from '../../platform/page-life'
import { setStorage } from '../../platform/storage'
import { deviceInfo } from '../../utils/member/device'

type Permission = 'cameraPermission' | 'documentReadPermission' | 'recordingPermission'

/**
 * The text of `AppTips`. On Huawei phones, an app must explain why it needs a permission before it asks for it. There,
 * `explain` shows the reason for four seconds. On other phones it does nothing.
 */
export function usePurposeNotice() {
  const appTipstext = ref('')
  let timer: ReturnType<typeof setTimeout> | undefined
  onUnload(() => clearTimeout(timer))

  function explain(purpose: string, permission: Permission): void {
    if (deviceInfo().DeviceBrand !== 'huawei') return
    appTipstext.value = purpose
    setStorage(permission, false)
    clearTimeout(timer)
    timer = setTimeout(() => {
      appTipstext.value = ''
    }, 4000)
  }

  return { appTipstext, explain }
}
