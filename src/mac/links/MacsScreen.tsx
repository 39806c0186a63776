import { useState } from 'react'

import type { LinkedMac } from '@/foundations/api/accountRecords'
import { api } from '@/foundations/api/functionReferences'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useOrvoQuery } from '@/foundations/queries/useOrvoQuery'
import { Button } from '@/ui/controls/Button'
import { SettingsBlock, SettingsGroup, SettingsNote } from '@/ui/settings/SettingsGroup'
import { SettingsHeader } from '@/ui/settings/SettingsHeader'
import { SettingsPage } from '@/ui/settings/SettingsPage'
import { GroupRow } from '@/ui/settings/SettingsRow'
import { ErrorView } from '@/ui/states/ErrorView'
import { FailureNote } from '@/ui/states/Failure'
import { LoadingView } from '@/ui/states/LoadingView'
import { Note } from '@/ui/states/Note'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { confirm } from '@/ui/stores/confirm'
import { AppText } from '@/ui/text/AppText'

import { MacSignInNotices } from './MacSignInNotices'
import { shortDate } from './macTimes'
import { MACS_WORDING } from './macWording'

export const useLinkedMacs = () => useOrvoQuery(api.identity.deviceLinks.list, {})

export function MacsScreen() {
  const { data, status, error, reload } = useLinkedMacs()
  const unlinking = useApiMutation('unlink Mac', (backend, id: string) => backend.unlinkMac(id))
  const signingOut = useApiMutation('sign out of all Macs', (backend) =>
    backend.unlinkAllMacs('settings'),
  )
  const [signedOut, setSignedOut] = useState<number | null>(null)
  const macs = data?.devices ?? []
  const isUnlinking = unlinking.state.status === 'running'

  async function signOutAll() {
    const count = await signingOut.mutate()
    if (count !== undefined) setSignedOut(count)
  }

  return (
    <SettingsPage intro={MACS_WORDING.intro}>
      <SettingsHeader />
      <MacSignInNotices />
      {status === 'loading' && !data ? <LoadingView label={MACS_WORDING.loading} /> : null}
      {status === 'error' && !data ? (
        <ErrorView title={MACS_WORDING.loadFailed} error={error} onRetry={() => void reload()} />
      ) : null}
      {status === 'error' && data ? <StaleNotice error={error} /> : null}
      {data && macs.length === 0 ? (
        <SettingsGroup>
          <SettingsBlock grouped={false}>
            <AppText variant="small">{MACS_WORDING.empty}</AppText>
          </SettingsBlock>
        </SettingsGroup>
      ) : null}
      {macs.length > 0 ? (
        <SettingsGroup>
          {macs.map((mac) => (
            <MacRow
              key={mac.id}
              mac={mac}
              disabled={isUnlinking}
              onUnlink={() => void unlinking.mutate(mac.id)}
            />
          ))}
        </SettingsGroup>
      ) : null}
      {unlinking.state.status === 'error' ? (
        <FailureNote>
          {`${MACS_WORDING.unlinkFailed} ${userMessageFor(unlinking.state.error)}`}
        </FailureNote>
      ) : null}
      {macs.length > 1 ? (
        <Button
          label={MACS_WORDING.signOutAll}
          variant="danger"
          loading={signingOut.state.status === 'running'}
          disabled={isUnlinking}
          onPress={() =>
            confirm({
              title: MACS_WORDING.signOutAllTitle,
              message: MACS_WORDING.signOutAllBody,
              destructive: MACS_WORDING.signOutAll,
              onConfirm: () => void signOutAll(),
            })
          }
        />
      ) : null}
      {signedOut === null ? null : (
        <Note tone="ok" icon="checkmark">
          {MACS_WORDING.signOutAllDone(signedOut)}
        </Note>
      )}
      {signingOut.state.status === 'error' ? (
        <FailureNote>
          {`${MACS_WORDING.signOutAllFailed} ${userMessageFor(signingOut.state.error)}`}
        </FailureNote>
      ) : null}
      {macs.length > 0 ? <SettingsNote>{MACS_WORDING.idleNote}</SettingsNote> : null}
    </SettingsPage>
  )
}

type MacRowProps = { mac: LinkedMac; disabled: boolean; onUnlink: () => void }

function MacRow({ mac, disabled, onUnlink }: MacRowProps) {
  const { name, linkedAt, lastUsedAt } = mac
  const isSignedIn = mac.capabilities?.webSession === true
  const used = lastUsedAt ? MACS_WORDING.lastUsed(shortDate(lastUsedAt)) : MACS_WORDING.neverUsed
  return (
    <GroupRow
      trailing={
        <Button
          label={MACS_WORDING.unlink}
          variant="danger"
          size="small"
          block={false}
          accessibilityLabel={`Unlink ${name}`}
          disabled={disabled}
          onPress={() =>
            confirm({
              title: MACS_WORDING.unlinkTitle(name),
              message: MACS_WORDING.unlinkBody,
              destructive: MACS_WORDING.unlink,
              onConfirm: onUnlink,
            })
          }
        />
      }
    >
      <AppText variant="bodyStrong" numberOfLines={1}>
        {name}
      </AppText>
      <AppText variant="small" tone="muted">
        {`${MACS_WORDING.linkedOn(shortDate(linkedAt))}, ${used}`}
      </AppText>
      <AppText variant="small" tone={isSignedIn ? 'inkSoft' : 'muted'}>
        {isSignedIn ? MACS_WORDING.kindSignedIn : MACS_WORDING.kindLinked}
      </AppText>
    </GroupRow>
  )
}
