import { useRouter } from 'expo-router'
import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { isMacShell } from '@/platform/mac/macShell'
import { Button } from '@/ui/controls/Button'
import { dismissModal } from '@/ui/navigation/dismissModal'
import { Screen } from '@/ui/screen/Screen'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { MAC_WINDOW_WORDING } from './macWindowWording'

/** Stands in place of record buttons in the window of the Mac companion, which records by itself. */
export const RecordInMenuBarNote = ({ align = 'center' }: { align?: 'center' | 'left' }) => (
  <AppText variant="small" tone="muted" align={align}>
    {MAC_WINDOW_WORDING.recordInMenuBar}
  </AppText>
)

/** Shows a recorder only where recording is possible. */
export const MacWindowRecordGuard = ({ children }: { children: ReactNode }) =>
  isMacShell() ? <RecordInMenuBarScreen /> : children

function RecordInMenuBarScreen() {
  const router = useRouter()
  return (
    <Screen edges={['top', 'bottom']} contentStyle={styles.page}>
      <View accessibilityRole="alert" style={styles.column}>
        <RecordInMenuBarNote />
        <View>
          <Button
            label={MAC_WINDOW_WORDING.close}
            block={false}
            onPress={() => dismissModal(router)}
          />
        </View>
      </View>
    </Screen>
  )
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, justifyContent: 'center' },
  column: { alignItems: 'center', gap: spacing.lg },
})
