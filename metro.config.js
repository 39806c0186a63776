const { getConfig } = require('expo/config')
const { getDefaultConfig } = require('expo/metro-config')

const { writeWebPage } = require('./scripts/webPage')

// Where source maps are uploaded (see app.config.ts), the script has to say which ones are its own.
const config = process.env.SENTRY_AUTH_TOKEN
  ? require('@sentry/react-native/metro').getSentryExpoConfig(__dirname)
  : getDefaultConfig(__dirname)

// The program that reads QR codes in a browser.
config.resolver.assetExts.push('wasm')

// The build's own settings are written into the script, which Metro's cache does not know: without this, a
// build gets the addresses and keys of the one before it.
const { version, extra } = getConfig(__dirname).exp
config.cacheVersion = JSON.stringify({ version, extra })

// The page that Expo brings along is the same for every build.
const webPage = writeWebPage(__dirname, extra.orvo.clerkPublishableKey)
if (webPage) process.env.EXPO_PUBLIC_FOLDER = webPage

// Each module runs when something first needs it, not all of them before the first page.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
})

// The router's own browser history forgets to follow the browser's back button: the next change then
// overwrites the wrong entry, and "forward" starts the whole app afresh. The router also ships the
// original, which does follow.
const isRouterHistory = (name, from) =>
  name === './createMemoryHistory' && /expo-router[\\/]build[\\/]fork[\\/]/.test(from)

config.resolver.resolveRequest = (context, name, platform) =>
  context.resolveRequest(
    context,
    isRouterHistory(name, context.originModulePath)
      ? '../react-navigation/native/createMemoryHistory'
      : name,
    platform,
  )

module.exports = config
