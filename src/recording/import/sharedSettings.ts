import Constants from 'expo-constants'

/** Share-sheet import is not offered on Android yet; what is shared there all the same is dropped. */
export const ANDROID_SHARE_IN_ENABLED: boolean = false

export const ANDROID_PACKAGE = Constants.expoConfig?.android?.package ?? 'app.orvo'

/** What an iPhone lets the app share with its extensions; app.config.ts gives it to the share sheet. */
export const APP_GROUP_ID = `group.${Constants.expoConfig?.ios?.bundleIdentifier ?? 'app.orvo'}`

export const SHARED_IMPORTS_DIRECTORY = 'SharedImports'
