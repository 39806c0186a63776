import type { ExpoConfig } from 'expo/config'
import { AndroidConfig, withAndroidManifest } from 'expo/config-plugins'

// Expo only writes variables that begin with EXPO_PUBLIC_ into the script, so the build's own
// settings travel through `extra`; src/foundations/settings/env.ts reads them again.
const settings = {
  sentryDsn: process.env.PUBLIC_SENTRY_DSN,
  sentryEnvironment: process.env.PUBLIC_SENTRY_ENVIRONMENT,
  clerkPublishableKey: process.env.PUBLIC_CLERK_PUBLISHABLE_KEY,
  apiMode: process.env.PUBLIC_ORVO_API_MODE,
  convexUrl: process.env.PUBLIC_CONVEX_URL,
  sentryRelease: process.env.PUBLIC_SENTRY_RELEASE,
  publicWebOrigin: process.env.PUBLIC_ORVO_WEB_ORIGIN,
  macScheme: process.env.PUBLIC_ORVO_MAC_SCHEME,
  appStoreUrl: process.env.PUBLIC_ORVO_APP_STORE_URL,
}

const APP_ID = 'app.orvo'
/** What the iPhone app shares with its share sheet and its widgets. */
const APP_GROUP = `group.${APP_ID}`
const WHY_THE_MICROPHONE =
  'Orvo records your conversations when you press record, so that it can write a recap.'
const WHY_THE_CAMERA =
  'Orvo uses the camera only to scan a name card QR code. No photos are taken or stored.'

const config: ExpoConfig = {
  name: 'Orvo',
  slug: 'orvo',
  scheme: 'orvo',
  version: '1.0.0',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  icon: './assets/icon.png',
  ios: { bundleIdentifier: APP_ID, supportsTablet: false },
  android: {
    package: APP_ID,
    adaptiveIcon: { foregroundImage: './assets/icon-foreground.png', backgroundColor: '#6e1a2c' },
    // Only development draws over other apps; its own manifest asks for that and outranks this one.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
  },
  web: { output: 'single', bundler: 'metro', favicon: './assets/favicon.png' },
  plugins: [
    // The component page of the browser stories brings its own routes; every real build uses src/routes.
    ['expo-router', { root: process.env.ORVO_ROUTES ?? 'src/routes' }],
    [
      'expo-splash-screen',
      { image: './assets/splash.png', backgroundColor: '#ffffff', imageWidth: 160 },
    ],
    // Nothing is kept behind a face, so iPhones need no reason for looking at one.
    ['expo-secure-store', { faceIDPermission: false }],
    'expo-font',
    'expo-web-browser',
    'expo-localization',
    // Android draws only the outline, so the app's own icon would be a plain disc.
    ['expo-notifications', { icon: './assets/notification-icon.png', color: '#6e1a2c' }],
    [
      'expo-audio',
      {
        microphonePermission: WHY_THE_MICROPHONE,
        enableBackgroundRecording: true,
        // Android would ask for a right that Orvo has no use for.
        enableBackgroundPlayback: false,
      },
    ],
    [
      'expo-camera',
      {
        cameraPermission: WHY_THE_CAMERA,
        // Without a text of its own the camera's would take the place of the recorder's.
        microphonePermission: WHY_THE_MICROPHONE,
        recordAudioAndroid: false,
      },
    ],
    [
      'expo-image-picker',
      {
        photosPermission: 'Orvo sees only the picture that you choose for your card.',
        // It would bring texts of its own for these two.
        cameraPermission: WHY_THE_CAMERA,
        microphonePermission: WHY_THE_MICROPHONE,
      },
    ],
    [
      'expo-sharing',
      {
        // Recordings can be shared into Orvo from other iPhone apps. Android is not offered this yet.
        ios: {
          enabled: true,
          appGroupId: APP_GROUP,
          activationRule: { supportsFileWithMaxCount: 10, supportsMovieWithMaxCount: 10 },
        },
      },
    ],
    ['./modules/home-screen/withHomeScreen.ts', { appGroup: APP_GROUP }],
    // It has every release build upload its source maps, which fails without an account for them.
    ...(process.env.SENTRY_AUTH_TOKEN ? ['@sentry/react-native'] : []),
  ],
  experiments: { reactCompiler: true, typedRoutes: false },
  extra: { orvo: settings },
}

/**
 * On Android the crash reporter's native half collects breadcrumbs of its own, which pass none of our
 * filters (src/foundations/reporting). It takes no option for them from the script, only these entries.
 */
const withoutNativeBreadcrumbs = (app: ExpoConfig): ExpoConfig =>
  withAndroidManifest(app, (mod) => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(mod.modResults)
    for (const kind of [
      'activity-lifecycle',
      'app-lifecycle',
      'app-components',
      'system-events',
      'network-events',
      'user-interaction',
    ]) {
      AndroidConfig.Manifest.addMetaDataItemToMainApplication(
        application,
        `io.sentry.breadcrumbs.${kind}`,
        'false',
      )
    }
    return mod
  })

export default withoutNativeBreadcrumbs(config)
