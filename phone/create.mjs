// Creates the native project of the phone app in android/ or ios/, or updates it. With --open, also opens it.
// `npm run android` and `npm run ios` call this after the build.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { delimiter } from 'node:path'
import { argv, cwd, env, exit } from 'node:process'
import { fileURLToPath } from 'node:url'
import { parseEnv } from 'node:util'
import { MobileProject } from '@trapezedev/project'
import { loadEnv } from 'vite'
import { completeAndroid } from './android.mjs'
import { completeIos } from './ios.mjs'

const [platform, option] = argv.slice(2)
const isIos = platform === 'ios'
const settings = loadEnv('production', cwd())
const background = '#F8F8F8'

// Capacitor's command line needs Node 22, which is installed beside it.
env.PATH = fileURLToPath(new URL('node_modules/.bin', import.meta.url)) + delimiter + env.PATH
// Hides the log of @trapezedev/project.
env.VERBOSE = 'false'

function run(command, ...args) {
  const { status } = spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' })
  if (status !== 0) exit(1)
}

/** Changes an installed file of a plugin. */
function correct(file, from, to) {
  const path = `node_modules/@capgo/${file}`
  writeFileSync(path, readFileSync(path, 'utf8').replaceAll(from, to))
}

// WeChat refuses to share a picture with a large preview: the limit is 32 or 64 KB, depending on its version. The plugin
// makes previews of up to 128 KB.
for (const file of [
  'ios/Sources/CapacitorWechatPlugin/CapacitorWechat+ShareBuilder.swift',
  'android/src/main/java/ee/forgr/plugin/capacitor_wechat/WechatImageHelper.java'
])
  correct(`capacitor-wechat/${file}`, '128 * 1024', '32 * 1024')
// Up to Android 12, "play" and "pause" on the lock screen do nothing, because a button cannot stand for two actions.
correct(
  'capacitor-media-session/android/src/main/java/com/capgo/mediasession/MediaSessionService.java',
  'PlaybackStateCompat.ACTION_PLAY_PAUSE | ',
  ''
)

run('cap', existsSync(platform) ? 'sync' : 'add', platform)
run(
  'capacitor-assets',
  'generate',
  `--${platform}`,
  // The folder of logo.svg.
  '--assetPath=public',
  // The green of the logo, so that the icon is filled to the edges whatever shape the phone cuts it to.
  '--iconBackgroundColor=#1E9E4A',
  `--splashBackgroundColor=${background}`,
  `--splashBackgroundColorDark=${background}`,
  // On iPhones the logo would be as small as a dot.
  ...(isIos ? ['--logoSplashTargetWidth=400'] : [])
)

// Capacitor copies its configuration into the project, but sets the app's name only in a new one.
const config = `${isIos ? 'ios/App/App' : 'android/app/src/main/assets'}/capacitor.config.json`
const { appName } = JSON.parse(readFileSync(config, 'utf8'))

const project = new MobileProject('.', {
  android: { path: 'android' },
  ios: { path: 'ios/App' },
  enableAndroid: !isIos,
  enableIos: isIos
})
await project.load()
await (isIos ? completeIos : completeAndroid)(project, {
  appId: settings.VITE_PACKAGE_NAME,
  appName,
  version: JSON.parse(readFileSync('package.json', 'utf8')).version,
  background,
  wechatAppId: settings.VITE_WECHAT_APP_ID,
  universalLink: settings.VITE_WECHAT_UNIVERSAL_LINK
})
await project.commit()

console.log(`\nThe project is in ${platform}/.`)
if (!settings.VITE_BASE_URL.startsWith('https:') || !settings.VITE_WS_URL.startsWith('wss:'))
  console.log('The app cannot reach the service: VITE_BASE_URL must begin with https:// and VITE_WS_URL with wss://.')
const examples = Object.entries(parseEnv(readFileSync('.env', 'utf8')))
  // Only the web page needs VITE_LATE_PAYMENT_TAG.
  .filter(([name, value]) => settings[name] === value && name !== 'VITE_LATE_PAYMENT_TAG')
  .map(([name]) => name)
if (examples.length) console.log(`These settings still have their example value from .env: ${examples.join(', ')}.`)
if (!isIos && !existsSync('google-services.json'))
  console.log('The app gets no push messages from Firebase: google-services.json is missing.')

if (option === '--open') {
  if (isIos && spawnSync('xcodebuild', ['-version']).status !== 0)
    console.log('The project cannot be opened: Xcode is not installed. It needs a Mac.')
  else run('cap', 'open', platform)
}
