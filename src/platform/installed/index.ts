import { registerPlugin } from '@capacitor/core'
import { Device } from '@capacitor/device'
import { PushNotifications } from '@capacitor/push-notifications'
import { SplashScreen } from '@capacitor/splash-screen'
import { AndroidSettings, IOSSettings, NativeSettings } from 'capacitor-native-settings'
import { firstView } from '../first-view'
import type { OperatorServices } from '../operator-services'
import { withPurpose } from '../permissions'
import { phoneKind, type DeviceFacts } from '../phone'
import type { PushPayload } from '../push'
import { getStorage, setStorage } from '../storage'
import './back-button'
import './lock-screen'
import './permission-reasons'
import './place'
import './status-bar'

// The functions of the installed app. Capacitor's plugins connect them to the phone.

// The launch picture covers the page until the first view has been rendered.
void Promise.resolve(firstView()).then(() => SplashScreen.hide())

export { saveToAlbum } from './album'
export { showFullScreen } from './full-screen'
export { locate } from './position'
export { payWithWechat, share } from './wechat'

export const operatorServices = registerPlugin<OperatorServices>('OperatorServices')

export async function describe(): Promise<DeviceFacts> {
  const { manufacturer, model, osVersion } = await Device.getInfo()
  return { DeviceBrand: manufacturer.toLowerCase(), DeviceModel: model, OsVersion: osVersion }
}

export async function getPushClientId(): Promise<string> {
  await withPurpose('push', PushNotifications.requestPermissions())
  return new Promise((resolve, reject) => {
    void PushNotifications.addListener('registration', ({ value }) => resolve(value))
    void PushNotifications.addListener('registrationError', ({ error }) => reject(new Error(error)))
    void PushNotifications.register()
  })
}

export function onPushTap(run: (payload: PushPayload) => void): void {
  PushNotifications.addListener('pushNotificationActionPerformed', ({ notification: { id, data } }) => {
    // When Android restarts an app that it has closed in the background, it repeats the tap that had started the app.
    if (phoneKind === 'android' && id === getStorage('tappedMessage')) return
    setStorage('tappedMessage', id)
    run(data)
  })
    // The Android app is built without push messages if the operator has no account for them.
    .catch(() => {})
}

export async function openSettings(): Promise<void> {
  await NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App })
}
