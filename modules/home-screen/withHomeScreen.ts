import { mkdirSync, readdirSync, writeFileSync } from 'node:fs'
import { basename, join, relative } from 'node:path'

import plist from '@expo/plist'
import type { ExpoConfig } from 'expo/config'
import { withInfoPlist, withXcodeProject, type XcodeProject } from 'expo/config-plugins'

const TARGET = 'OrvoWidgets'
const EXTENSION = join(__dirname, 'extension')

const WIDGET_SOURCES = [
  ...readdirSync(EXTENSION).map((file) => join(EXTENSION, file)),
  join(__dirname, 'ios/OrvoRecording.swift'),
]
/** The system runs the buttons of widgets in the app's process too, which has to know them. */
const APP_SOURCES = ['LaunchIntent.swift', 'StopRecordingIntent.swift', 'SharedFiles.swift']

/** Builds the widgets and the view of a running recording into the iPhone app. */
export default function withHomeScreen(
  app: ExpoConfig,
  { appGroup }: { appGroup: string },
): ExpoConfig {
  const bundleId = `${app.ios?.bundleIdentifier}.widgets`
  const withPlist = withInfoPlist(app, (mod) => {
    mod.modResults.NSSupportsLiveActivities = true
    mod.modResults.OrvoAppGroup = appGroup
    return mod
  })
  const withTarget = withXcodeProject(withPlist, (mod) => {
    const { platformProjectRoot } = mod.modRequest
    writeSettings(join(platformProjectRoot, TARGET), {
      OrvoAppGroup: appGroup,
      // The App Store wants an extension to carry the app's own version.
      CFBundleShortVersionString: mod.version ?? '1.0.0',
      CFBundleVersion: mod.ios?.buildNumber ?? '1',
    })
    // The library writes the name in quotes, which Xcode takes off when it saves the project.
    const names = [TARGET, `"${TARGET}"`]
    if (!names.some((name) => mod.modResults.pbxTargetByName(name))) {
      const fromProject = (file: string) => relative(platformProjectRoot, file)
      addTarget(mod.modResults, fromProject, bundleId)
    }
    return mod
  })
  return announced(withTarget, bundleId, appGroup)
}

function writeSettings(folder: string, settings: Record<string, string>) {
  mkdirSync(folder, { recursive: true })
  const write = (name: string, content: object) =>
    writeFileSync(join(folder, name), plist.build(content))
  write(`${TARGET}.entitlements`, {
    'com.apple.security.application-groups': [settings.OrvoAppGroup],
  })
  write(`${TARGET}-Info.plist`, {
    CFBundleDisplayName: 'Orvo',
    CFBundleExecutable: '$(EXECUTABLE_NAME)',
    CFBundleIdentifier: '$(PRODUCT_BUNDLE_IDENTIFIER)',
    CFBundleInfoDictionaryVersion: '6.0',
    CFBundleName: '$(PRODUCT_NAME)',
    CFBundlePackageType: '$(PRODUCT_BUNDLE_PACKAGE_TYPE)',
    NSExtension: { NSExtensionPointIdentifier: 'com.apple.widgetkit-extension' },
    ...settings,
  })
}

function addTarget(project: XcodeProject, fromProject: (file: string) => string, bundleId: string) {
  const { objects } = project.hash.project
  // Without these sections the app would silently not wait for its extension to be built.
  objects.PBXTargetDependency ??= {}
  objects.PBXContainerItemProxy ??= {}
  const appTarget = project.getFirstTarget().uuid
  const target = project.addTarget(TARGET, 'app_extension', TARGET)

  const sources = WIDGET_SOURCES.map(fromProject)
  project.addBuildPhase(sources, 'PBXSourcesBuildPhase', 'Sources', target.uuid)
  project.addBuildPhase([], 'PBXFrameworksBuildPhase', 'Frameworks', target.uuid)
  const { uuid: group } = project.addPbxGroup(sources, TARGET)
  project.addToPbxGroup(group, project.getFirstProject().firstProject.mainGroup)
  for (const name of APP_SOURCES) compileInApp(project, appTarget, name)
  leaveOutUndefined(project)

  const { buildConfigurationList } = target.pbxNativeTarget
  const list = project.pbxXCConfigurationList()[buildConfigurationList]
  for (const { value } of list.buildConfigurations) {
    Object.assign(project.pbxXCBuildConfigurationSection()[value].buildSettings, {
      APPLICATION_EXTENSION_API_ONLY: 'YES',
      CODE_SIGN_ENTITLEMENTS: `${TARGET}/${TARGET}.entitlements`,
      CODE_SIGN_STYLE: 'Automatic',
      IPHONEOS_DEPLOYMENT_TARGET: '16.4',
      SWIFT_VERSION: '5.0',
      TARGETED_DEVICE_FAMILY: '1',
      PRODUCT_BUNDLE_IDENTIFIER: bundleId,
    })
  }
}

/** The project knows the file already, as one of the extension's. */
function compileInApp(project: XcodeProject, appTarget: string, name: string) {
  const references = Object.entries<{ path?: string }>(project.pbxFileReferenceSection())
  const [fileRef] = references.find(([, { path }]) => path && basename(path, '"') === name)!
  const file = {
    uuid: project.generateUuid(),
    fileRef,
    basename: name,
    group: 'Sources',
    target: appTarget,
  }
  project.addToPbxBuildFileSection(file)
  project.addToPbxSourcesBuildPhase(file)
}

/** The library writes what it does not know as the word "undefined", which Xcode would take for a folder. */
function leaveOutUndefined(project: XcodeProject) {
  const { PBXFileReference, PBXGroup } = project.hash.project.objects
  for (const entry of [...Object.values(PBXFileReference), ...Object.values(PBXGroup)]) {
    if (typeof entry !== 'object') continue
    const fields = entry as Record<string, unknown>
    for (const name of Object.keys(fields)) if (fields[name] === undefined) delete fields[name]
  }
}

/** Expo's build service signs only the extensions that it is told of. */
function announced(app: ExpoConfig, bundleIdentifier: string, appGroup: string): ExpoConfig {
  const eas = app.extra?.eas ?? {}
  const ios = eas.build?.experimental?.ios ?? {}
  const entitlements = { 'com.apple.security.application-groups': [appGroup] }
  const appExtensions = [
    ...(ios.appExtensions ?? []),
    { targetName: TARGET, bundleIdentifier, entitlements },
  ]
  const experimental = { ...eas.build?.experimental, ios: { ...ios, appExtensions } }
  return {
    ...app,
    extra: { ...app.extra, eas: { ...eas, build: { ...eas.build, experimental } } },
  }
}
