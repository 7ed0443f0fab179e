// Installs what a new machine lacks, for `npm start` and `npm test`.
import { execSync, spawnSync } from 'node:child_process'
import { existsSync, readFileSync, statSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

const root = fileURLToPath(new URL('..', import.meta.url))

/** Runs a script with Node.js. On Windows, the files in `node_modules/.bin` would only start in a shell. */
export function runScript(file, ...args) {
  const { status, error } = spawnSync(process.execPath, [file, ...args], { cwd: root, stdio: 'inherit' })
  if (error) throw error
  if (status !== 0) process.exit(status ?? 1)
}

export function installPackages() {
  const requiredVersion = JSON.parse(readFileSync(join(root, 'package.json'), 'utf8')).engines.node.replace('>=', '')
  if (process.versions.node.localeCompare(requiredVersion, 'en', { numeric: true }) < 0) {
    console.error(`Node.js ${requiredVersion} or newer is required; this is ${process.versions.node}.`)
    process.exit(1)
  }
  const installed = join(root, 'node_modules', '.package-lock.json')
  const isUpToDate =
    existsSync(installed) && statSync(installed).mtimeMs >= statSync(join(root, 'package-lock.json')).mtimeMs
  if (isUpToDate) return
  console.log('Installing packages ...')
  // Starts a shell, without which npm can't start on Windows.
  execSync('npm ci', { cwd: root, stdio: 'inherit' })
}

function findChromiumOnPath() {
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome']
  const folders = (process.env.PATH ?? '').split(delimiter)
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find((file) => existsSync(file))
}

/** Installs Debian's package. Returns `undefined` if that isn't possible, and Playwright's own browser is used. */
function installDebianChromium() {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return undefined
  console.log('Installing Chromium ...')
  const options = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }
  spawnSync('apt-get', ['update', '-qq'], options)
  spawnSync('apt-get', ['install', '-y', '-qq', 'chromium', 'fonts-noto-cjk', 'fonts-noto-color-emoji'], options)
  return findChromiumOnPath()
}

/** Path of the browser for the tests: from CHROMIUM_PATH or the PATH, else installed from Debian or Playwright. */
export async function findChromium() {
  const found = process.env.CHROMIUM_PATH || findChromiumOnPath() || installDebianChromium()
  if (found) return found
  const { chromium } = await import('playwright')
  if (!existsSync(chromium.executablePath())) runScript('node_modules/playwright/cli.js', 'install', 'chromium')
  return chromium.executablePath()
}
