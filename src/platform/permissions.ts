import { showModal, showToast } from './dialogs'

type Permission = 'geolocation' | 'microphone'
type PermissionStatus = 'authorized' | 'denied' | 'not determined'

/** Many browsers do not tell of the microphone, or never say more than "prompt": who has once had it may use it. */
let hasHadMicrophone = false

export async function getPermission(name: Permission): Promise<PermissionStatus> {
  const known = name === 'microphone' && hasHadMicrophone ? 'authorized' : 'not determined'
  try {
    const { state } = await navigator.permissions.query({ name: name as PermissionName })
    return state === 'granted' ? 'authorized' : state === 'denied' ? 'denied' : known
  } catch {
    return known
  }
}

/** The sound of the microphone. Rejected when there is none, or the person does not allow it. */
export async function openMicrophone(): Promise<MediaStream> {
  try {
    const stream = await navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } })
    hasHadMicrophone = true
    return stream
  } catch (error) {
    hasHadMicrophone = false
    // Of a refusal, whoever asks says more.
    if ((error as Error).name !== 'NotAllowedError') showToast('麦克风无法使用，可能正被其他应用占用')
    throw error
  }
}

/** Asks for the microphone. */
export async function askMicrophone(): Promise<PermissionStatus> {
  try {
    const stream = await openMicrophone()
    for (const track of stream.getTracks()) track.stop()
    return 'authorized'
  } catch (error) {
    // What it tells of the permission may still be "prompt", or nothing at all.
    return (error as Error).name === 'NotAllowedError' ? 'denied' : getPermission('microphone')
  }
}

const names: Record<Permission, string> = { geolocation: '位置信息', microphone: '麦克风' }

/** A page cannot open the browser's settings, so it says where they are. */
export async function openPermissionSettings(name: Permission): Promise<void> {
  await showModal({
    title: '打开权限',
    content: `请点按浏览器地址栏左侧的图标，在“网站设置”中允许${names[name]}，然后刷新页面。`,
    showCancel: false,
    confirmText: '我知道了'
  })
}
