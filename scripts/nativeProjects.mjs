// Run where `expo prebuild` has written the native projects: says what of our own is missing in them.
import { execFileSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { join, resolve } from 'node:path'

import plistModule from '@expo/plist'
import configPlugins from 'expo/config-plugins.js'

const plist = plistModule.default
const root = process.cwd()
const faults = []
const expectThat = (isSo, what) => {
  if (!isSo) faults.push(what)
}

const text = (file) => readFileSync(join(root, file), 'utf8')

const project = configPlugins.IOSConfig.XcodeUtils.getPbxproj(root)
const { objects } = project.hash.project
const bare = (text = '') => text.replace(/"/g, '')
const targets = Object.values(objects.PBXNativeTarget).filter(({ name }) => name)
const targetNamed = (name) => targets.find((target) => bare(target.name) === name)

/** The files that a target is built from, with their places. */
function sourcesOf(target) {
  const phases = target.buildPhases.map(({ value }) => objects.PBXSourcesBuildPhase[value])
  return phases
    .filter(Boolean)
    .flatMap(({ files }) =>
      files.map(({ value }) =>
        bare(objects.PBXFileReference[objects.PBXBuildFile[value].fileRef].path),
      ),
    )
}
const holds = (sources, name) => sources.some((source) => source.endsWith(`/${name}`))

const names = targets.map(({ name }) => bare(name))
expectThat(new Set(names).size === names.length, `a target is there twice: ${names.join(', ')}`)

const app = targetNamed('Orvo')
const widgets = targetNamed('OrvoWidgets')
expectThat(widgets, 'the iPhone project has no target for the widgets')
if (widgets) {
  const sources = sourcesOf(widgets)
  for (const name of ['OrvoWidgetBundle.swift', 'RecordingActivity.swift', 'OrvoRecording.swift'])
    expectThat(holds(sources, name), `the widgets are built without ${name}`)
  for (const source of sources)
    expectThat(existsSync(resolve(root, 'ios', source)), `there is no file ${source}`)
  for (const name of ['LaunchIntent.swift', 'StopRecordingIntent.swift', 'SharedFiles.swift'])
    expectThat(holds(sourcesOf(app), name), `the iPhone app is built without ${name}`)

  const groups = Object.values(objects.PBXGroup)
  expectThat(!groups.some(({ path }) => path === 'undefined'), 'a group lies in no folder')

  const embedded = app.buildPhases
    .map(({ value }) => objects.PBXCopyFilesBuildPhase[value])
    .filter(Boolean)
    .flatMap(({ files }) => files.map(({ value }) => objects.PBXBuildFile[value].fileRef))
  expectThat(embedded.includes(widgets.productReference), 'the iPhone app leaves its widgets out')
  expectThat(
    app.dependencies.some(
      ({ value }) => objects.PBXNativeTarget[objects.PBXTargetDependency[value].target] === widgets,
    ),
    'the iPhone app does not wait for its widgets',
  )

  const GROUPS = 'com.apple.security.application-groups'
  const read = (file) => plist.parse(text(`ios/${file}`))
  const appInfo = read('Orvo/Info.plist')
  const group = appInfo.OrvoAppGroup
  expectThat(appInfo.NSSupportsLiveActivities, 'the iPhone app may show no live activity')
  expectThat(!appInfo.NSFaceIDUsageDescription, 'the iPhone app gives a reason for Face ID')
  expectThat(read('OrvoWidgets/OrvoWidgets-Info.plist').OrvoAppGroup === group, 'two app groups')
  for (const file of ['Orvo/Orvo.entitlements', 'OrvoWidgets/OrvoWidgets.entitlements'])
    expectThat(read(file)[GROUPS]?.includes(group), `${file} leaves out the shared folder`)
}

const mainManifest = text('android/app/src/main/AndroidManifest.xml')
expectThat(
  mainManifest.includes('"io.sentry.breadcrumbs.user-interaction" android:value="false"'),
  'the Android app collects breadcrumbs of its own',
)
const OVERLAY = 'android.permission.SYSTEM_ALERT_WINDOW'
expectThat(
  mainManifest.includes(`"${OVERLAY}" tools:node="remove"`),
  'the Android release may draw over other apps',
)
expectThat(
  text('android/app/src/debug/AndroidManifest.xml').includes(OVERLAY),
  'Android development may not draw over other apps',
)

// Without an account for them, a release build would fail over the upload of its source maps.
const isUploading = Boolean(process.env.SENTRY_AUTH_TOKEN)
for (const [file, step] of [
  ['ios/Orvo.xcodeproj/project.pbxproj', 'scripts/sentry-xcode.sh'],
  ['ios/Orvo.xcodeproj/project.pbxproj', 'scripts/sentry-xcode-debug-files.sh'],
  ['android/app/build.gradle', 'sentry.gradle'],
])
  expectThat(
    text(file).includes(step) === isUploading,
    `${file} ${isUploading ? 'leaves out' : 'has'} ${step}`,
  )

for (const [platform, name] of [
  ['apple', 'HomeScreenModule'],
  ['android', 'app.orvo.recordingticks.RecordingTicksModule'],
]) {
  // What pod install and Gradle ask for, too.
  const linked = execFileSync(
    process.execPath,
    [
      join(root, 'node_modules/expo-modules-autolinking/bin/expo-modules-autolinking.js'),
      ...['resolve', '--platform', platform, '--json'],
    ],
    { cwd: root, encoding: 'utf8', maxBuffer: 1e8 },
  )
  expectThat(linked.includes(name), `${name} is not built into the ${platform} app`)
}

for (const fault of faults) console.error(fault)
process.exit(faults.length ? 1 : 0)
