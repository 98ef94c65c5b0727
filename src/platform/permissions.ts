import { showModal, showToast } from './dialogs'
import { isInstalled, loadPhone } from './phone'
import { getStorage, setStorage } from './storage'

type Permission = 'geolocation' | 'microphone'
type PermissionStatus = 'authorized' | 'denied' | 'not determined'

/** What the last use has shown. Many web views and iPhones cannot tell whether a permission is given, or always answer "prompt". */
const lastAnswers: Partial<Record<Permission, PermissionStatus>> = {}
export function keepAnswer(name: Permission, answer?: PermissionStatus): void {
  lastAnswers[name] = answer
  // The installed app remembers a given permission, because the phone does not ask again.
  if (isInstalled) setStorage(`${name}Allowed`, answer === 'authorized')
}

/** What the app needs a permission for. */
export type Purpose = 'photo' | 'voice' | 'position' | 'push' | 'faceCheck'
/** The purposes for which the phone may be asking now. `installed/permission-reasons.ts` shows their reasons. */
export const purposes = new Set<Purpose>()
/** Waits for `use`, during which the phone may ask for the permission, and returns its result. */
export function withPurpose<Result>(purpose: Purpose, use: Promise<Result>): Promise<Result> {
  purposes.add(purpose)
  return use.finally(() => purposes.delete(purpose))
}

export async function getPermission(name: Permission): Promise<PermissionStatus> {
  const fallback = lastAnswers[name] ?? (getStorage(`${name}Allowed`) ? 'authorized' : 'not determined')
  try {
    const { state } = await navigator.permissions.query({ name: name as PermissionName })
    return state === 'granted' ? 'authorized' : state === 'denied' ? 'denied' : fallback
  } catch {
    return fallback
  }
}

/** Opens the microphone. Throws if there is none or the user does not allow it. */
export async function openMicrophone(): Promise<MediaStream> {
  try {
    const stream = await withPurpose('voice', navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } }))
    keepAnswer('microphone', 'authorized')
    return stream
  } catch (error) {
    keepAnswer('microphone')
    // The caller handles a refusal by the user.
    if ((error as Error).name !== 'NotAllowedError') showToast('麦克风无法使用，可能正被其他应用占用')
    throw error
  }
}

/** Asks for permission to use the microphone. */
export async function askMicrophone(): Promise<PermissionStatus> {
  try {
    const stream = await openMicrophone()
    for (const track of stream.getTracks()) track.stop()
    return 'authorized'
  } catch (error) {
    // After a refusal `getPermission` may still answer "not determined".
    return (error as Error).name === 'NotAllowedError' ? 'denied' : getPermission('microphone')
  }
}

const names: Record<Permission, string> = { geolocation: '位置信息', microphone: '麦克风' }

/** Opens the app's settings. A page in a browser cannot do that and explains where they are. WeChat has no address bar. */
export async function openPermissionSettings(name: Permission): Promise<void> {
  // The user may give the permission there.
  keepAnswer(name)
  const phone = await loadPhone?.()
  if (phone?.openSettings) return phone.openSettings()
  await showModal({
    title: '打开权限',
    content: navigator.userAgent.includes('MicroMessenger')
      ? `请关闭网页后重新打开，并允许使用${names[name]}。如果没有弹出提示，请在手机设置中允许微信使用${names[name]}。`
      : `请点按浏览器地址栏左侧的图标，在“网站设置”中允许${names[name]}，然后刷新页面。`,
    showCancel: false,
    confirmText: '我知道了'
  })
}
