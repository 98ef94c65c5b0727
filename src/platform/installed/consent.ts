import { SplashScreen } from '@capacitor/splash-screen'
import { createApp } from 'vue'
import { setStorage } from '../storage'
import ConsentPage from './ConsentPage.vue'

/** Asks for consent at the first start of the phone app, and then calls `start`. */
export function askConsent(start: () => void): void {
  const page = createApp(ConsentPage, {
    onAgree() {
      setStorage('consentGiven', true)
      page.unmount()
      start()
    }
  })
  page.mount('#app')
  void SplashScreen.hide()
}
