import { useRouter } from 'expo-router'
import { Platform, StyleSheet, View } from 'react-native'

import { useIdentities } from '@/foundations/account/useIdentities'
import type { Identity } from '@/foundations/api/accountRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { Button } from '@/ui/controls/Button'
import { useContentColumn } from '@/ui/layout/useContentColumn'
import { Screen } from '@/ui/screen/Screen'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { ActionSlot } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { ActiveIdentity, CARD_LOADING, CARD_LOAD_FAILED } from '../ActiveIdentity'
import { logoNoun } from '../logo/logoNoun'
import { LogoNote, type LogoSlotValue } from '../logo/LogoSlot'
import { useLogoActions } from '../logo/useLogoActions'
import { CardPreview } from './CardPreview'
import { CARD_PURPOSE, logoCaption } from './cardTexts'
import { cardColumn, FilledCard } from './FilledCard'
import { useCardPublishing } from './useCardPublishing'
import { useOpenEditor } from './useOpenEditor'

export const CardScreen = () => (
  <ActiveIdentity>
    {(identity) => <IdentityCardScreen key={identity.id} identity={identity} />}
  </ActiveIdentity>
)

function IdentityCardScreen({ identity }: { identity: Identity }) {
  const { query, card, saveError, publish, turnOff, ...page } = useCardPublishing(identity.id)
  const { wide } = useContentColumn('card')
  const openEditor = useOpenEditor()
  const logoActions = useLogoActions()
  const logo: LogoSlotValue = {
    url: identity.logoUrl,
    animatedUrl: identity.logoAnimatedUrl,
    noun: logoNoun(identity),
    busy: logoActions.busyId === identity.id,
    onPress: () => logoActions.openMenu(identity, card?.websiteUrl ?? null),
  }
  const logoNote = (
    <LogoNote caption={identity.logoUrl && logoCaption(identity)} error={logoActions.error} />
  )

  return (
    <Screen
      columnKind="card"
      refreshing={query.refreshing}
      onRefresh={query.status === 'loading' ? undefined : () => void query.refresh()}
    >
      {card ? (
        <>
          {page.locked ? (
            <RefreshFailed error={query.error} onRetry={() => void query.reload()} />
          ) : null}
          <FilledCard
            {...{ card, logo, logoNote, ...page }}
            identityId={identity.id}
            onTurnOff={turnOff}
            onPublish={publish}
          />
          {saveError ? <SaveError error={saveError} /> : null}
          <AddBusinessCard />
        </>
      ) : query.status === 'success' ? (
        <View style={[styles.setUp, wide && cardColumn]}>
          <CardPreview card={null} logo={logo} />
          {logoNote}
          <Button label="Set up your card" variant="primary" onPress={openEditor} />
          <AppText variant="small" tone="muted" align="center">
            {CARD_PURPOSE}
          </AppText>
          <AddBusinessCard />
        </View>
      ) : query.status === 'error' ? (
        <ErrorView
          title={CARD_LOAD_FAILED}
          error={query.error}
          onRetry={() => void query.reload()}
        />
      ) : (
        <LoadingView label={CARD_LOADING} />
      )}
    </Screen>
  )
}

/** One identity is all most people know of: this tells them that there can be more. */
function AddBusinessCard() {
  const router = useRouter()
  const { identities } = useIdentities()
  if (identities.length !== 1) return null
  return (
    <Button
      label="Add a card for another business"
      variant="quiet"
      onPress={() => router.push({ pathname: '/settings/identities', params: { add: '1' } })}
    />
  )
}

type RefreshFailedProps = { error: unknown; onRetry: () => void }

function RefreshFailed({ error, onRetry }: RefreshFailedProps) {
  const text = `Could not refresh your card. ${userMessageFor(error)} Showing the last copy; publishing waits until it refreshes.`
  // A browser knows no pull-down.
  const isWeb = Platform.OS === 'web'
  return (
    <View>
      <AppText variant="small" tone="muted" accessibilityRole="alert">
        {isWeb ? text : `${text} Pull down to try again.`}
      </AppText>
      {isWeb ? (
        <ActionSlot>
          <Button label="Try again" variant="ghost" size="small" block={false} onPress={onRetry} />
        </ActionSlot>
      ) : null}
    </View>
  )
}

const SaveError = ({ error }: { error: unknown }) => (
  <View accessible accessibilityRole="alert" style={styles.error}>
    <AppText variant="bodyStrong" tone="bad" align="center">
      Your card was not saved
    </AppText>
    <AppText align="center">{userMessageFor(error)}</AppText>
  </View>
)

const styles = StyleSheet.create({
  setUp: { gap: spacing.lg },
  error: { gap: spacing.xs },
})
