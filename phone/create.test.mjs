import { execFileSync } from 'node:child_process'
import { cpSync, existsSync, mkdtempSync, readFileSync, readdirSync, rmSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { env } from 'node:process'
import { fileURLToPath } from 'node:url'
import plist from 'plist'
import { afterAll, expect, test } from 'vitest'

const root = fileURLToPath(new URL('..', import.meta.url))
const wechat = join(root, 'node_modules/@capgo/capacitor-wechat')
const webFiles = listFiles(join(root, 'dist'))

const folder = mkdtempSync(join(tmpdir(), 'verdaqo-phone-'))
for (const name of ['.env', 'node_modules', 'package.json', 'public']) symlinkSync(join(root, name), join(folder, name))
cpSync(join(root, 'dist'), join(folder, 'dist'), { recursive: true })
afterAll(() => rmSync(folder, { recursive: true }))

function listFiles(path) {
  return readdirSync(path, { recursive: true, withFileTypes: true })
    .filter(entry => entry.isFile())
    .map(entry => join(entry.parentPath, entry.name).slice(path.length))
}

const read = file => readFileSync(join(folder, file), 'utf8')

function nameApp(name) {
  const config = readFileSync(join(root, 'capacitor.config.ts'), 'utf8')
  writeFileSync(join(folder, 'capacitor.config.ts'), config.replace(/appName: .*/, `appName: '${name}',`))
}

/** Runs the command and returns the content of the project's files. */
function create(platform, settings) {
  execFileSync('node', [join(root, 'phone/create.mjs'), platform], { cwd: folder, env: { ...env, ...settings } })
  const project = join(folder, platform)
  return Object.fromEntries(listFiles(project).map(file => [file, readFileSync(join(project, file), 'base64')]))
}

/** Checks that another run changes nothing. */
function expectNoChange(platform, settings, before) {
  const after = create(platform, settings)
  expect(Object.keys(after).filter(file => after[file] !== before[file])).toEqual([])
}

test('android: the project has the app, its permissions, WeChat callbacks, and push only with google-services.json', () => {
  const main = 'android/app/src/main'
  nameApp('Old name')
  create('android')
  expect(read(`${main}/assets/capacitor.plugins.json`)).not.toContain('PushNotifications')

  const settings = { VITE_PACKAGE_NAME: 'org.example.farm' }
  nameApp('New name')
  writeFileSync(join(folder, 'google-services.json'), '{}')
  const project = create('android', settings)
  expect(read(`${main}/assets/capacitor.plugins.json`)).toContain('PushNotifications')
  expect(read('android/app/google-services.json')).toBe('{}')
  expect(read(`${main}/res/values/strings.xml`)).toContain('"app_name">New name<')
  expect(read('android/app/build.gradle')).toContain('applicationId "org.example.farm"')
  expect(listFiles(join(folder, main, 'assets/public'))).toEqual(expect.arrayContaining(webFiles))

  const manifest = read(`${main}/AndroidManifest.xml`)
  for (const name of ['CAMERA', 'RECORD_AUDIO', 'ACCESS_FINE_LOCATION', 'FOREGROUND_SERVICE_MEDIA_PLAYBACK'])
    expect(manifest).toContain(`<uses-permission android:name="android.permission.${name}" />`)
  for (const name of ['WXEntryActivity', 'WXPayEntryActivity']) {
    const [, target] = new RegExp(`\\.wxapi\\.${name}"[^>]*targetActivity="(.*?)"`).exec(manifest)
    expect(existsSync(`${wechat}/android/src/main/java/${target.replaceAll('.', '/')}.java`)).toBe(true)
  }
  const previews = 'android/src/main/java/ee/forgr/plugin/capacitor_wechat/WechatImageHelper.java'
  expect(readFileSync(join(wechat, previews), 'utf8')).toContain('MAX_THUMB_BYTES = 32 * 1024')
  const lockScreen = '../capacitor-media-session/android/src/main/java/com/capgo/mediasession/MediaSessionService.java'
  expect(readFileSync(join(wechat, lockScreen), 'utf8')).not.toContain('ACTION_PLAY_PAUSE')
  expectNoChange('android', settings, project)
})

test('ios: the project has the app, the reasons for its permissions, WeChat callbacks and the push token', () => {
  const main = 'ios/App/App'
  nameApp('Old name')
  create('ios')

  nameApp('New name')
  const settings = { VITE_WECHAT_APP_ID: 'wx1234', VITE_WECHAT_UNIVERSAL_LINK: 'https://farm.example.org/wechat/' }
  const project = create('ios', settings)
  expect(listFiles(join(folder, main, 'public'))).toEqual(expect.arrayContaining(webFiles))
  expect(plist.parse(read(`${main}/Info.plist`))).toMatchObject({
    CFBundleDisplayName: 'New name',
    NSCameraUsageDescription: expect.stringContaining('拍摄'),
    NSMicrophoneUsageDescription: expect.stringContaining('语音'),
    NSPhotoLibraryUsageDescription: expect.stringContaining('相册'),
    NSPhotoLibraryAddUsageDescription: expect.stringContaining('保存'),
    NSLocationWhenInUseUsageDescription: expect.stringContaining('天气'),
    CFBundleURLTypes: [{ CFBundleURLSchemes: ['wx1234'] }]
  })
  expect(read(`${main}/Info.plist`)).not.toContain('StoryboardFile')
  expect(plist.parse(read(`${main}/App.entitlements`))).toMatchObject({
    'com.apple.developer.associated-domains': ['applinks:farm.example.org']
  })
  expect(read(`${main}/AppDelegate.swift`)).toContain('didRegisterForRemoteNotificationsWithDeviceToken')
  const [notification] = /Notification\.Name\(.*?\)/.exec(read(`${main}/SceneDelegate.swift`))
  const plugin = join(wechat, 'ios/Sources/CapacitorWechatPlugin')
  expect(readFileSync(join(plugin, 'CapacitorWechatPlugin.swift'), 'utf8')).toContain(notification)
  expect(readFileSync(join(plugin, 'CapacitorWechat+ShareBuilder.swift'), 'utf8')).toContain(
    'current.count > 32 * 1024'
  )
  expectNoChange('ios', settings, project)
})
