import type { ReactElement } from 'react'
import { Platform, StyleSheet, View } from 'react-native'

type PageLayout = { route: { name: string }; children: ReactElement }

// What holds pages of its own, or is a dialog over one.
const NO_PAGES = new Set(['(app)', '(auth)', '(tabs)'])
const DIALOGS = new Set(['record', 'debrief', 'people/add', 'people/scan', 'import'])

/** For the `screenLayout` of a navigator: in a browser each page is what a screen reader's "main" leads to. */
export function mainLandmark({ route: { name }, children }: PageLayout): ReactElement {
  if (Platform.OS !== 'web' || NO_PAGES.has(name) || DIALOGS.has(name)) return children
  return (
    <View role="main" style={styles.page}>
      {children}
    </View>
  )
}

const styles = StyleSheet.create({ page: { flex: 1 } })
