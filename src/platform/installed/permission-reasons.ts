import { App } from '@capacitor/app'
import { purposes, type Purpose } from '../permissions'

/** Shown while Android asks for a permission, because Chinese app markets demand it. iPhones show those in phone/ios.mjs. */
const reasons: Record<Purpose, string> = {
  photo: '相机用于拍摄照片和视频',
  voice: '麦克风用于发送语音消息、用语音记日记',
  position: '位置用于显示当地天气和预警、确定派送地区，以及评论时显示省份',
  push: '通知用于提醒老师的回复和天气预警',
  faceCheck: '相机和麦克风用于刷脸认证'
}

const banner = document.createElement('p')
banner.style.cssText = `position: fixed; top: 0; right: 0; left: 0; z-index: 300000; background: #fff; white-space: pre-line;
  padding: calc(env(safe-area-inset-top) + 12px) 16px 12px; box-shadow: 0 4px 20px rgb(0 0 0 / 20%)`
const hide = () => banner.remove()

// Android pauses the app while it asks.
void App.addListener('pause', () => {
  if (!purposes.size) return
  banner.textContent = Array.from(purposes, purpose => reasons[purpose]).join('\n')
  document.body.append(banner)
  // Appears late, because the camera also pauses the app, and covers the page a moment later.
  banner.animate({ opacity: [0, 0, 1] }, 600)
})
void App.addListener('resume', hide)
document.addEventListener('visibilitychange', hide)
