// Installs the packages if necessary, and with --browser also Chromium for the tests.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { argv, exit, getuid } from 'node:process'
import { findChromium } from './chromium.mjs'

function run(command, ...args) {
  return spawnSync(command, args, { stdio: 'inherit', shell: process.platform === 'win32' }).status === 0
}

const lock = readFileSync('package-lock.json', 'utf8')
const stamp = 'node_modules/.installed-lock'
if (!existsSync(stamp) || readFileSync(stamp, 'utf8') !== lock) {
  if (!run('npm', 'ci', '--no-audit', '--no-fund')) exit(1)
  writeFileSync(stamp, lock)
}

if (argv.includes('--browser') && !findChromium()) {
  const maySetUp = getuid?.() === 0 && existsSync('/usr/bin/apt-get')
  if (
    !maySetUp ||
    !run('apt-get', 'update', '-qq') ||
    !run('apt-get', 'install', '-y', '-qq', 'chromium-headless-shell', 'fonts-noto-cjk')
  ) {
    console.error('The tests need Chromium. Install it, or set CHROMIUM to the path of its executable.')
    exit(1)
  }
}
