import { useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { readableWebsite, websiteHost } from '@/card/form/brandColor'
import { SAMPLE_WEB_ADDRESS } from '@/card/form/cardForm'
import type { WebsiteLogoCandidate } from '@/foundations/api/accountRecords'
import { normalizeUrl, websiteBoxText } from '@/foundations/limits/contactFields'
import { Button } from '@/ui/controls/Button'
import { TextField } from '@/ui/forms/TextField'
import { Screen } from '@/ui/screen/Screen'
import { FailureLine } from '@/ui/states/Failure'
import { LoadingView } from '@/ui/states/LoadingView'
import { AppText } from '@/ui/text/AppText'
import { spacing } from '@/ui/theme/tokens'

import { CROP_GIF_NOTE } from '../logoChecks'
import type { LogoNoun } from '../logoNoun'
import { type PickWebsiteLogo, useWebsiteImages } from './useWebsiteImages'
import { WebsiteImageTile } from './WebsiteImageTile'

type WebsiteLogoPickerProps = {
  /** Looked up at once; without one the person types an address. */
  website: string | null
  noun: LogoNoun
  onCancel: () => void
  onPick: PickWebsiteLogo
}

/** Offers the images of a website, one of which becomes the logo. */
export function WebsiteLogoPicker({ website, noun, onCancel, onPick }: WebsiteLogoPickerProps) {
  const { images, fetchingId, pickError, lookUp, askAgain, pick } = useWebsiteImages(
    website,
    noun,
    onPick,
  )
  const [address, setAddress] = useState(websiteBoxText(website ?? ''))
  const host = images.status === 'ask' ? null : websiteHost(images.url)
  return (
    <Screen edges={['top', 'bottom']}>
      <View style={styles.header}>
        <AppText variant="heading" accessibilityRole="header" style={styles.title}>
          {host ? `Images from ${host}` : 'Get from website'}
        </AppText>
        <Button label="Cancel" variant="ghost" block={false} onPress={onCancel} />
      </View>
      {images.status === 'ask' ? (
        <AddressEntry noun={noun} address={address} onType={setAddress} onSubmit={lookUp} />
      ) : null}
      {images.status === 'reading' ? (
        <LoadingView label={`Reading ${host}… this can take a few seconds.`} />
      ) : null}
      {images.status === 'failed' ? (
        <View accessibilityRole="alert" style={styles.centred}>
          <AppText variant="bodyStrong" align="center">
            Couldn’t get images
          </AppText>
          <AppText variant="small" tone="muted" align="center" style={styles.aboutHost}>
            {images.message}
          </AppText>
          <View style={styles.retry}>
            <Button label="Try again" block={false} onPress={() => lookUp(images.url)} />
          </View>
        </View>
      ) : null}
      {images.status === 'found' ? (
        <FoundImages
          candidates={images.candidates}
          host={websiteHost(images.url)}
          noun={noun}
          fetchingId={fetchingId}
          onPick={(candidate) => void pick(candidate, images.url)}
        />
      ) : null}
      {pickError ? <FailureLine>{pickError}</FailureLine> : null}
      {images.status === 'found' || images.status === 'failed' ? (
        <Button label="Use another website" variant="ghost" onPress={askAgain} />
      ) : null}
    </Screen>
  )
}

type AddressEntryProps = {
  noun: LogoNoun
  address: string
  onType: (address: string) => void
  onSubmit: (url: string) => void
}

function AddressEntry({ noun, address, onType, onSubmit }: AddressEntryProps) {
  const [isRefused, setIsRefused] = useState(false)

  function submitAddress() {
    const url = readableWebsite(normalizeUrl(address, 'website'))
    setIsRefused(!url)
    if (url) onSubmit(url)
  }

  return (
    <>
      <AppText variant="small" tone="muted">
        {`Orvo reads the site and shows the images it finds, so you can pick your ${noun}.`}
      </AppText>
      <TextField
        label="Website"
        value={address}
        onChangeText={(text) => {
          onType(text)
          setIsRefused(false)
        }}
        placeholder={SAMPLE_WEB_ADDRESS}
        error={isRefused ? `Enter a web address like ${SAMPLE_WEB_ADDRESS}.` : undefined}
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
        keyboardType="url"
        returnKeyType="search"
        onSubmitEditing={submitAddress}
      />
      <Button
        label="Find images"
        variant="primary"
        icon="globe"
        disabled={!address.trim()}
        onPress={submitAddress}
      />
    </>
  )
}

type FoundImagesProps = {
  candidates: readonly WebsiteLogoCandidate[]
  host: string
  noun: LogoNoun
  fetchingId: string | null
  onPick: (candidate: WebsiteLogoCandidate) => void
}

function FoundImages({ candidates, host, noun, fetchingId, onPick }: FoundImagesProps) {
  if (candidates.length === 0) {
    return (
      <View style={styles.centred}>
        <AppText variant="bodyStrong" align="center" style={styles.aboutHost}>
          No usable images on {host}
        </AppText>
        <AppText variant="small" tone="muted" align="center">
          {`Choose your ${noun} from Photos or a file instead, or try another address.`}
        </AppText>
      </View>
    )
  }
  const hint = 'Pick one. You can move and zoom it next.'
  return (
    <>
      <AppText variant="small" tone="muted">
        {candidates.some(({ animated }) => animated) ? `${hint} ${CROP_GIF_NOTE}` : hint}
      </AppText>
      <View accessibilityRole="list" style={styles.grid}>
        {candidates.map((candidate, index) => (
          <View key={candidate.id} role="listitem" style={styles.cell}>
            <WebsiteImageTile
              candidate={candidate}
              number={index + 1}
              fetchingId={fetchingId}
              onPress={() => onPick(candidate)}
            />
          </View>
        ))}
      </View>
    </>
  )
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  title: { flex: 1, minWidth: 0 },
  centred: { alignItems: 'center', gap: spacing.sm, paddingVertical: spacing.xxl },
  // However long the host, it breaks.
  aboutHost: { maxWidth: '100%' },
  retry: { paddingTop: spacing.sm },
  cell: { flexBasis: '45%', flexGrow: 1, maxWidth: '48.5%' },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
})
