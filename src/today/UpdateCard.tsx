import Constants from 'expo-constants'
import { useEffect, useState } from 'react'
import { Platform } from 'react-native'

import { api } from '@/foundations/api/functionReferences'
import { describeError } from '@/foundations/errors/errorTexts'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { appStoreUrl } from '@/foundations/settings/env'
import { keyValueStore } from '@/platform/storage/keyValueStore'
import { Button } from '@/ui/controls/Button'
import { openUrl } from '@/ui/handoff/openUrl'
import { Notice } from '@/ui/states/Notice'
import { AppText } from '@/ui/text/AppText'
import { useRowButtonSize } from '@/ui/theme/controlMetrics'

import { updateState } from './appVersions'

export const UPDATE_DISMISSED_KEY = 'orvo.updateDismissed'

/** Tells of a newer Orvo. Only iPhones get theirs from a store that the backend knows. */
export const UpdateCard = () =>
  Platform.OS === 'ios' && appStoreUrl ? <IPhoneUpdateCard storeUrl={appStoreUrl} /> : null

function IPhoneUpdateCard({ storeUrl }: { storeUrl: string }) {
  const published = useOrvoQuery(api.platform.appVersion.get, {}).data?.ios
  const [dismissed, dismiss] = useDismissedVersion()
  const size = useRowButtonSize()
  const state = published ? updateState(Constants.expoConfig?.version, published) : 'current'
  if (state === 'current' || dismissed === undefined) return null
  const isRequired = state === 'required'
  const latest = published?.latest ?? null
  if (!isRequired && dismissed === latest) return null

  return (
    <Notice
      icon="arrow.down.circle"
      title={isRequired ? 'This version of Orvo is out of date' : 'A new version of Orvo is ready'}
      actions={
        <>
          <Button
            label="Update"
            variant="primary"
            size={size}
            block={false}
            onPress={() => void openUrl(storeUrl, 'App Store')}
          />
          {isRequired ? null : (
            <Button
              label="Not now"
              variant="quiet"
              size={size}
              block={false}
              onPress={() => dismiss(latest)}
            />
          )}
        </>
      }
    >
      {isRequired ? (
        <AppText variant="small" tone="muted">
          Update it to keep recording and reading your recaps.
        </AppText>
      ) : null}
    </Notice>
  )
}

/** The version that the user did not want to hear of again; undefined while it is being read. */
function useDismissedVersion() {
  const [version, setVersion] = useState<string | null | undefined>(undefined)
  useEffect(() => {
    keyValueStore.get(UPDATE_DISMISSED_KEY).then(setVersion, (error: unknown) => {
      console.warn(`[today] could not read the dismissed update: ${describeError(error)}`)
      setVersion(null)
    })
  }, [])
  function dismiss(latest: string | null) {
    setVersion(latest)
    if (latest === null) return
    keyValueStore.set(UPDATE_DISMISSED_KEY, latest).catch((error: unknown) => {
      console.warn(`[today] could not keep the dismissed update: ${describeError(error)}`)
    })
  }
  return [version, dismiss] as const
}
