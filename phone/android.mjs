import { cpSync, existsSync, readFileSync, writeFileSync } from 'node:fs'

const permissions = [
  'CAMERA',
  'RECORD_AUDIO',
  // The web view requests it together with RECORD_AUDIO and records nothing without it.
  'MODIFY_AUDIO_SETTINGS',
  'ACCESS_COARSE_LOCATION',
  'ACCESS_FINE_LOCATION',
  // Without it, the web view does not notice that the phone is offline.
  'ACCESS_NETWORK_STATE',
  'VIBRATE',
  // @capgo/capacitor-media-session starts a service of this type, so that audio plays on while the phone is locked.
  'FOREGROUND_SERVICE_MEDIA_PLAYBACK'
]

/** The permissions make this hardware a condition for installing the app, unless it is declared as optional. */
const optionalHardware = ['camera', 'microphone', 'location']

/** The other apps that this app can see: WeChat and the camera apps. */
const queries = `
  <queries>
    <package android:name="com.tencent.mm" />
    <intent>
      <action android:name="android.media.action.IMAGE_CAPTURE" />
    </intent>
    <intent>
      <action android:name="android.media.action.VIDEO_CAPTURE" />
    </intent>
  </queries>`

const wechatActivity = 'ee.forgr.plugin.capacitor_wechat.WechatResponseActivity'

/**
 * WeChat returns the result of sharing to an activity named WXEntryActivity, and that of a payment to WXPayEntryActivity.
 * Firebase gives the phone no id until the page registers for push messages, which it does after the user has agreed.
 */
const components = `
  <application>
    <activity android:name="${wechatActivity}" android:exported="false" android:launchMode="singleTask"
      android:theme="@android:style/Theme.Translucent.NoTitleBar" />
    <activity-alias android:name="\${applicationId}.wxapi.WXEntryActivity" android:exported="true"
      android:targetActivity="${wechatActivity}" />
    <activity-alias android:name="\${applicationId}.wxapi.WXPayEntryActivity" android:exported="true"
      android:targetActivity="${wechatActivity}" />
    <meta-data android:name="com.google.firebase.messaging.default_notification_icon"
      android:resource="@drawable/ic_notification" />
    <meta-data android:name="firebase_messaging_auto_init_enabled" android:value="false" />
  </application>`

/** Adds what the app needs and Capacitor does not generate to the project in android/. */
export async function completeAndroid({ android }, { appId, appName, version, background }) {
  const manifest = android.getAndroidManifest()
  manifest.setAttrs('/manifest/application', {
    'android:allowBackup': 'false',
    'android:dataExtractionRules': '@xml/data_extraction_rules'
  })
  manifest.setAttrs('/manifest/application/activity[@android:name=".MainActivity"]', {
    'android:label': '@string/app_name',
    // The page turns full-screen videos itself.
    'android:screenOrientation': 'portrait'
  })
  await android.setAppName(appName)
  manifest.mergeFragment('/manifest/application', components)
  manifest.mergeFragment(
    '/manifest',
    `<manifest>
      ${permissions.map(name => `<uses-permission android:name="android.permission.${name}" />`).join('')}
      ${optionalHardware.map(name => `<uses-feature android:name="android.hardware.${name}" android:required="false" />`).join('')}
    </manifest>`
  )
  if (!manifest.find('/manifest/queries').length) manifest.injectFragment('/manifest', queries)

  // Light, even if the phone is set to dark. The window's background is visible behind the status bar.
  const styles = android.getResourceXmlFile('values/styles.xml')
  await styles.load()
  const theme = '//style[@name="AppTheme.NoActionBar"]'
  styles.setAttrs(theme, { parent: 'Theme.AppCompat.Light.NoActionBar' })
  styles.mergeFragment(theme, `<style><item name="android:windowBackground">${background}</item></style>`)
  styles.mergeFragment(
    '//style[@name="AppTheme.NoActionBarLaunch"]',
    `<style><item name="windowSplashScreenBackground">${background}</item></style>`
  )

  const gradle = 'android/app/build.gradle'
  // Android installs an update only if its versionCode is higher.
  const versionCode = version.split('.').reduce((code, part) => code * 1000 + Number(part), 0)
  writeFileSync(
    gradle,
    readFileSync(gradle, 'utf8')
      .replace(/applicationId .*/, `applicationId "${appId}"`)
      .replace(/versionCode .*/, `versionCode ${versionCode}`)
      .replace(/versionName .*/, `versionName "${version}"`)
  )

  cpSync(new URL('android/', import.meta.url), 'android/app/src/main', { recursive: true })
  if (existsSync('google-services.json')) cpSync('google-services.json', 'android/app/google-services.json')
}
