import { isInstalled, loadPhone, phoneKind } from './phone'

interface IphoneVideo {
  webkitEnterFullscreen?: () => void
}
interface LockableOrientation {
  lock?: (orientation: 'landscape') => Promise<void>
}

/** Shows a video in full screen, and a wide one in landscape if the phone allows it. */
export async function showFullScreen(video: HTMLVideoElement): Promise<void> {
  if (isInstalled && phoneKind === 'android') return (await loadPhone!()).showFullScreen?.(video)
  try {
    // On an iPhone only videos can be shown in full screen, and only in the phone's own player.
    if (!('requestFullscreen' in video)) return (video as IphoneVideo).webkitEnterFullscreen?.()
    await video.requestFullscreen()
    if (video.videoWidth > video.videoHeight) await (screen.orientation as LockableOrientation).lock?.('landscape')
  } catch (error) {
    // Ignored: the video goes on playing.
    console.info('full screen', String(error))
  }
}
