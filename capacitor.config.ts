import { existsSync } from 'node:fs'
import process from 'node:process'
import { loadEnv } from 'vite'
import { dependencies } from './package.json'

const env = loadEnv('production', process.cwd())

const notOnAndroid = [
  // Only iPhones need it.
  '@capacitor/geolocation',
  // Reads the list of installed apps when the app starts, before the user has agreed to anything.
  '@capawesome/capacitor-badge',
  // Without the settings of Firebase, it crashes the app.
  ...(existsSync('google-services.json') ? [] : ['@capacitor/push-notifications'])
]

/** The settings of the phone app. Capacitor copies them into the native projects. */
export default {
  appId: env.VITE_PACKAGE_NAME,
  appName: 'Verdaqo',
  webDir: 'dist',
  backgroundColor: '#F8F8F8',
  android: {
    includePlugins: Object.keys(dependencies).filter(name => !notOnAndroid.includes(name))
  },
  plugins: {
    // Hides the launch picture after 5 seconds, if the page has not done so.
    SplashScreen: { launchShowDuration: 5000, launchFadeOutDuration: 0 },
    // Dark clock and symbols, because the pages are light even if the phone is set to dark.
    SystemBars: { style: 'LIGHT' },
    // Removes the number on the app's icon when the app comes to the foreground. Android removes it with the messages.
    Badge: { autoClear: true },
    // Shows no notification while the app is open.
    PushNotifications: { presentationOptions: [] }
  }
}
