import { useRouter } from 'expo-router'
import type { ReactNode } from 'react'
import { ActivityIndicator, StyleSheet, View } from 'react-native'

import { deviceName } from '@/foundations/words/deviceWords'
import { Button } from '@/ui/controls/Button'
import { TEXT_MEASURE } from '@/ui/layout/contentColumn'
import { AppText } from '@/ui/text/AppText'
import { Icon } from '@/ui/text/Icon'
import { spacing } from '@/ui/theme/tokens'
import { useTheme } from '@/ui/theme/useTheme'

export function WaitingForUpload({ timedOut }: { timedOut: boolean }) {
  const { colors } = useTheme()
  const router = useRouter()
  return (
    <OnItsWay>
      <Icon name="icloud.and.arrow.up" size={28} color={colors.muted} fallback="↑" />
      <Heading>Waiting for the recording to upload</Heading>
      <Explanation>
        {`The recap starts as soon as the recording arrives. If the upload stopped, it is waiting in Import on the ${deviceName()} that recorded it.`}
      </Explanation>
      {timedOut ? (
        <Explanation>
          It has been a while. The recap appears here by itself once the recording arrives.
        </Explanation>
      ) : null}
      <View style={styles.action}>
        <Button
          label="Open Import"
          icon="icloud.and.arrow.up"
          block={false}
          onPress={() => router.push('/import')}
        />
      </View>
    </OnItsWay>
  )
}

export type WritingRecapProps = {
  timedOut: boolean
  personName?: string
  /** It is written again because the user said who spoke. */
  forSpeakers?: boolean
}

export function WritingRecap({ timedOut, personName, forSpeakers = false }: WritingRecapProps) {
  const { colors } = useTheme()
  return (
    <OnItsWay>
      {timedOut ? null : <ActivityIndicator color={colors.orvo} accessibilityLabel="Working" />}
      <Heading>
        {timedOut ? 'Still working' : forSpeakers ? 'Updating your recap…' : 'Writing your recap…'}
      </Heading>
      <Explanation>{writingExplanation({ timedOut, personName, forSpeakers })}</Explanation>
    </OnItsWay>
  )
}

export function writingExplanation({ timedOut, personName, forSpeakers }: WritingRecapProps) {
  if (timedOut) {
    return 'Taking longer than usual. It appears here by itself when it is ready, so feel free to come back later.'
  }
  if (forSpeakers) {
    return 'Orvo is writing it again with who said what. Usually under a minute. It will be waiting here when it is ready.'
  }
  const places = personName
    ? `here, on ${personName}'s page and in Meetings`
    : 'here and in Meetings'
  return `Usually under a minute. You can leave this screen. The recap will be waiting ${places}.`
}

const OnItsWay = ({ children }: { children: ReactNode }) => (
  <View accessibilityLiveRegion="polite" style={styles.view}>
    {children}
  </View>
)

const Heading = ({ children }: { children: string }) => (
  <AppText variant="heading" align="center">
    {children}
  </AppText>
)

const Explanation = ({ children }: { children: string }) => (
  <AppText tone="muted" align="center" style={styles.text}>
    {children}
  </AppText>
)

const styles = StyleSheet.create({
  view: { alignItems: 'center', gap: spacing.md, paddingVertical: spacing.xl },
  text: { maxWidth: TEXT_MEASURE * 0.75 },
  action: { alignItems: 'center', marginTop: spacing.sm },
})
