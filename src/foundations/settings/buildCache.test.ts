import { execFileSync } from 'node:child_process'

/** What the packager's cache tells one build from another by. */
const cacheVersion = (backend: string) =>
  execFileSync(process.execPath, ['-p', 'require("./metro.config.js").cacheVersion'], {
    env: { ...process.env, PUBLIC_CONVEX_URL: backend },
    encoding: 'utf8',
    stdio: ['ignore', 'pipe', 'ignore'],
  })

test('a build never takes over the settings of the one before it', () => {
  const [first, second] = ['https://one.convex.cloud', 'https://two.convex.cloud'].map(cacheVersion)
  expect(first).not.toBe(second)
  expect(first).toBe(cacheVersion('https://one.convex.cloud'))
})
