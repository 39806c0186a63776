// Installs what a machine still lacks, so that both commands work right after cloning.
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'

export const root = new URL('..', import.meta.url).pathname

function run(command, args) {
  const { status, error } = spawnSync(command, args, {
    cwd: root,
    stdio: ['ignore', 'inherit', 'inherit'],
  })
  if (error || status !== 0) {
    console.error(`\n"${command} ${args.join(' ')}" failed${error ? `: ${error.message}` : ''}`)
    process.exit(1)
  }
}

const packagesIn = (file) => JSON.parse(readFileSync(join(root, file), 'utf8')).packages

function packagesAreInstalled() {
  // npm notes what it has installed in a lock file of its own.
  if (!existsSync(join(root, 'node_modules/.package-lock.json'))) return false
  const installed = packagesIn('node_modules/.package-lock.json')
  return Object.entries(packagesIn('package-lock.json')).every(
    ([path, wanted]) =>
      path === '' || wanted.optional || installed[path]?.version === wanted.version,
  )
}

export function installPackages() {
  if (packagesAreInstalled()) return
  console.log('Installing packages …')
  run('npm', ['ci', '--no-audit', '--no-fund'])
}

const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']
const BROWSER_FILES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
]

function installedBrowser() {
  const onPath = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap((folder) => BROWSERS.map((name) => join(folder, name)))
  return [process.env.ORVO_CHROMIUM, ...onPath, ...BROWSER_FILES].find(
    (file) => file && existsSync(file),
  )
}

/** The browser that the stories run in; undefined stands for Playwright's own. */
export function installBrowser() {
  const found = installedBrowser()
  if (found) return found
  console.log('Installing a browser for the stories …')
  if (existsSync('/etc/debian_version') && process.getuid?.() === 0) {
    run('apt-get', ['update', '-qq'])
    run('apt-get', [
      'install',
      '-y',
      '-qq',
      '--no-install-recommends',
      'chromium',
      'fonts-liberation',
    ])
    return installedBrowser()
  }
  run('npx', ['playwright', 'install', 'chromium'])
  return undefined
}
