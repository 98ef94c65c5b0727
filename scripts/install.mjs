// Installs the packages if necessary, with --phone also the tools for the native projects, with --browser also Chromium for
// the tests.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { argv, exit, getuid } from 'node:process'
import { findChromium } from './chromium.mjs'

function run(command, args, cwd) {
  return spawnSync(command, args, { cwd, stdio: 'inherit', shell: process.platform === 'win32' }).status === 0
}

for (const folder of argv.includes('--phone') ? ['.', 'phone'] : ['.']) {
  const lock = readFileSync(`${folder}/package-lock.json`, 'utf8')
  const stamp = `${folder}/node_modules/.installed-lock`
  if (!existsSync(stamp) || readFileSync(stamp, 'utf8') !== lock) {
    if (!run('npm', ['ci', '--no-audit', '--no-fund'], folder)) exit(1)
    writeFileSync(stamp, lock)
  }
}

if (argv.includes('--browser') && !findChromium()) {
  const maySetUp = getuid?.() === 0 && existsSync('/usr/bin/apt-get')
  if (
    !maySetUp ||
    !run('apt-get', ['update', '-qq']) ||
    !run('apt-get', ['install', '-y', '-qq', 'chromium-headless-shell', 'fonts-noto-cjk'])
  ) {
    console.error('The tests need Chromium. Install it, or set CHROMIUM to the path of its executable.')
    exit(1)
  }
}
