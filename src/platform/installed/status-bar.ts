import { SystemBars, SystemBarsStyle } from '@capacitor/core'
import { watch } from 'vue'
import { topPage } from '../stack'

/** True if the page covers the strip behind the status bar. Older web views on Android begin below it. */
function coversStatusBar(): boolean {
  const strip = document.createElement('div')
  strip.style.cssText = 'position: fixed; height: env(safe-area-inset-top)'
  document.body.append(strip)
  const { clientHeight } = strip
  strip.remove()
  return clientHeight > 0
}

// Makes the clock white over a dark screen, and black over all others.
watch(
  () => topPage.value?.settings.isDark,
  isDark => {
    void SystemBars.setStyle({ style: isDark && coversStatusBar() ? SystemBarsStyle.Dark : SystemBarsStyle.Light })
  },
  { immediate: true }
)
