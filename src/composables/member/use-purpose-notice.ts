import { ref } from 'vue'
import { onUnload } from '../../platform/page-life'
import { setStorage } from '../../platform/storage'
import { deviceInfo } from '../../utils/member/device'

type Permission = 'cameraPermission' | 'documentReadPermission' | 'recordingPermission'

/**
 * What `AppTips` shows. Phones of one maker want an app to say what it needs a permission for, just before it asks.
 * `explain` does so there, for four seconds, and does nothing elsewhere.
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
