import { SystemBars } from '@capacitor/core'
import { coverPage } from '../stack'

/**
 * Covers the app with a wide video, turned to landscape, until the user goes back. Capacitor's web view on Android ends the
 * browser's own full screen at once.
 */
export function showFullScreen(video: HTMLVideoElement): void {
  video.style.cssText = `position: fixed; top: 0; left: 100%; z-index: 200000; width: var(--app-height);
    height: var(--app-width); transform: rotate(90deg); transform-origin: 0 0; background: #000`
  void SystemBars.hide()
  const release = coverPage(() => {
    release()
    video.style.cssText = ''
    void SystemBars.show()
  })
}
