import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { env, platform } from 'node:process'

// The headless version comes first, because it needs much less memory and processor time.
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'chrome.exe'
]
const usual =
  platform === 'darwin'
    ? [
        '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
        '/Applications/Chromium.app/Contents/MacOS/Chromium'
      ]
    : []

/** Returns the browser for the tests: CHROMIUM, the first of `names` on the PATH, or one in /Applications. */
export function findChromium() {
  const onPath = names.flatMap(name => (env.PATH ?? '').split(delimiter).map(folder => join(folder, name)))
  return [env.CHROMIUM, ...onPath, ...usual].find(path => path && existsSync(path))
}
