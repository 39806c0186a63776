const { mkdirSync, readFileSync, writeFileSync } = require('node:fs')
const { createRequire } = require('node:module')
const { join, relative } = require('node:path')

const { parsePublishableKey } = require('@clerk/shared/keys')
const {
  buildClerkJSScriptAttributes,
  clerkJSScriptUrl,
} = require('@clerk/shared/loadClerkJsScript')

/**
 * Has the page itself ask for the identity service's client, which would otherwise wait for our own script.
 * The client then takes this one; where it could not be fetched, it fetches another as if there were none.
 */
function withIdentityClient(page, clerkPublishableKey) {
  const publishableKey = clerkPublishableKey?.trim()
  const host = parsePublishableKey(publishableKey)?.frontendApi ?? ''
  // The app refuses any other key, and says so on its page.
  if (!/^[a-z\d.-]+$/i.test(host)) return page
  const attributes = Object.entries({
    'data-clerk-js-script': 'true',
    ...buildClerkJSScriptAttributes({ publishableKey }),
    crossorigin: 'anonymous',
    onerror: 'this.remove()',
    src: clerkJSScriptUrl({ publishableKey }),
  }).map(([name, value]) => `${name}="${value}"`)
  const tags = [
    `<link rel="preconnect" href="https://${host}" />`,
    `<script async ${attributes.join(' ')}></script>`,
  ]
  return page.replace('</head>', `  ${tags.join('\n    ')}\n  </head>`)
}

/** Writes the page of this build for Expo to start from; returns its folder, or nothing where Expo's own will do. */
function writeWebPage(root, clerkPublishableKey) {
  const expo = createRequire(require.resolve('expo/package.json'))
  const plain = readFileSync(expo.resolve('@expo/cli/static/template/index.html'), 'utf8')
  const page = withIdentityClient(plain, clerkPublishableKey)
  if (page === plain) return undefined
  // A folder for each key, since builds can run side by side.
  const folder = join(root, '.expo', 'web-page', encodeURIComponent(clerkPublishableKey))
  mkdirSync(folder, { recursive: true })
  writeFileSync(join(folder, 'index.html'), page)
  return relative(root, folder)
}

module.exports = { withIdentityClient, writeWebPage }
