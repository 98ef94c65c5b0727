import { App } from '@capacitor/app'
import { back } from '../pages'
import { topOverlay, topPage } from '../stack'

// The back button of Android phones closes the popup or the screen on top. From a tab it leaves the app, which stays open in
// the background.
void App.addListener('backButton', () => {
  if (topOverlay.value) topOverlay.value.close()
  else if (topPage.value!.settings.isTab) void App.minimizeApp()
  else back()
})
