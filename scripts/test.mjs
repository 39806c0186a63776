// Every check there is. `npm test` runs all of them; `npm test -- stories` only those lanes.
import { spawn } from 'node:child_process'
import { cpSync, mkdirSync, mkdtempSync, rmSync, symlinkSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'

import { installBrowser, installPackages, root } from './setUp.mjs'

installPackages()

const quiet = {
  ...process.env,
  CI: '1',
  EXPO_OFFLINE: '1',
  EXPO_NO_TELEMETRY: '1',
  SENTRY_DISABLE_AUTO_UPLOAD: 'true',
  FORCE_COLOR: '0',
}
const sampleData = { PUBLIC_ORVO_API_MODE: 'mock' }
const running = new Set()
const results = []

function check(name, command, { env = {}, cwd = root } = {}) {
  return new Promise((resolve) => {
    const startedAt = Date.now()
    const [program, ...args] = command[0] === 'node' ? command : ['npx', '--no-install', ...command]
    const child = spawn(program, args, {
      cwd,
      env: { ...quiet, ...env },
      stdio: ['ignore', 'pipe', 'pipe'],
    })
    running.add(child)
    let output = ''
    child.stdout.on('data', (data) => (output += data))
    child.stderr.on('data', (data) => (output += data))
    child.on('close', (code) => {
      running.delete(child)
      const passed = code === 0
      results.push({ name, passed })
      const seconds = Math.round((Date.now() - startedAt) / 1000)
      console.log(`${passed ? 'ok    ' : 'FAILED'} ${name} (${seconds} s)`)
      // The test runners' own closing lines say how much was really run.
      const said = passed
        ? output.split('\n').filter((line) => /^(Tests:|\s+\d+ (passed|skipped|flaky))/.test(line))
        : [output]
      if (said.length) console.log(said.join('\n'))
      resolve(passed)
    })
  })
}

const bundle = (name, args, env) =>
  check(`bundle: ${name}`, ['expo', 'export', ...args, '--output-dir', `build/${name}`], { env })

async function prebuild() {
  // Writing both native projects runs every config plugin. It happens in a copy, so this tree stays clean.
  const copy = mkdtempSync(join(tmpdir(), 'orvo-prebuild-'))
  const left = /^(node_modules|build|dist|ios|android|\.git|\.expo|test-results)(\/|$)/
  cpSync(root, copy, { recursive: true, filter: (file) => !left.test(relative(root, file)) })
  symlinkSync(join(root, 'node_modules'), join(copy, 'node_modules'))
  // The second time on top of the first, as after any change of the settings.
  for (const [times, token] of [
    ['', ''],
    [' again, with an account for source maps', 'token'],
  ]) {
    const env = { ...sampleData, SENTRY_AUTH_TOKEN: token }
    const prebuilt = ['expo', 'prebuild', '--no-install', '--platform', 'all']
    if (!(await check(`native projects${times}`, prebuilt, { cwd: copy, env }))) break
    await check(`our own parts in them${times}`, ['node', 'scripts/nativeProjects.mjs'], {
      cwd: copy,
      env,
    })
  }
  rmSync(copy, { recursive: true, force: true })
}

const lanes = {
  async code() {
    await check('types', ['tsc', '--noEmit'])
    // A browser gets other files under the same names.
    await check('types in a browser', ['tsc', '--noEmit', '-p', 'tsconfig.web.json'])
    await check('lint', ['eslint', '.', '--max-warnings', '0'])
    await check('format', ['prettier', '--check', '--log-level', 'warn', '.'])
    await check('imports', ['depcruise', 'src', '--config', '.dependency-cruiser.cjs'])
    await check('imports in a browser', [
      'depcruise',
      'src',
      '--config',
      '.dependency-cruiser.web.cjs',
    ])
  },
  async jest() {
    await check('rules, stores and flows', ['jest', '--maxWorkers=4'])
  },
  async builds() {
    await bundle('web', ['--platform', 'web'], {
      PUBLIC_ORVO_API_MODE: 'live',
      PUBLIC_CONVEX_URL: 'https://example.convex.cloud',
    })
    await bundle('android', ['--platform', 'android'], sampleData)
    await bundle('ios', ['--platform', 'ios'], sampleData)
    await prebuild()
  },
  async stories() {
    const browser = installBrowser()
    const built = [
      await bundle('stories', ['--platform', 'web', '--dev', '--no-minify'], sampleData),
      await bundle('gallery', ['--platform', 'web', '--dev', '--no-minify'], {
        ...sampleData,
        ORVO_ROUTES: 'e2e/gallery',
      }),
    ]
    if (!built.every(Boolean)) return
    await check('browser stories', ['playwright', 'test', '--config', 'e2e/playwright.config.ts'], {
      env: browser ? { ORVO_CHROMIUM: browser } : {},
    })
  },
}

const asked = process.argv.slice(2)
const unknown = asked.filter((name) => !(name in lanes))
if (unknown.length) {
  console.error(`There is no lane "${unknown[0]}"; there are ${Object.keys(lanes).join(', ')}.`)
  process.exit(2)
}
for (const signal of ['SIGINT', 'SIGTERM'])
  process.on(signal, () => {
    for (const child of running) child.kill(signal)
    process.exit(1)
  })

mkdirSync(join(root, 'build'), { recursive: true })
await Promise.all((asked.length ? asked : Object.keys(lanes)).map((name) => lanes[name]()))

const failed = results.filter(({ passed }) => !passed)
if (failed.length) console.log(`\nFailed: ${failed.map(({ name }) => name).join(', ')}`)
console.log(`\nChecks: ${results.length - failed.length} passed, ${failed.length} failed`)
process.exit(failed.length ? 1 : 0)
