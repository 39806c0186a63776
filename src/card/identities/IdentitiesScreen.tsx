import { useNavigation, useRouter } from 'expo-router'
import { useState } from 'react'

import { useIdentities } from '@/foundations/account/useIdentities'
import type { Identity } from '@/foundations/api/accountRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { heldPage } from '@/foundations/heldPage'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { Button } from '@/ui/controls/Button'
import { Panel } from '@/ui/lists/Panel'
import { SettingsHeader } from '@/ui/settings/SettingsHeader'
import { SettingsPage } from '@/ui/settings/SettingsPage'
import { ErrorView } from '@/ui/states/ErrorView'
import { FailureLine } from '@/ui/states/Failure'
import { LoadingView } from '@/ui/states/LoadingView'
import { showAppSheet } from '@/ui/stores/appSheet'

import { IdentityEditor, type IdentityEditorRequest } from './IdentityEditor'
import { IdentityRow } from './IdentityRow'
import { identityDetail } from './useIdentityMenu'

type IdentityChange = { id: string; kind: 'default' | 'active' | 'archive' }

/** Where the user's identities are kept. `startsAdding` opens the form for a new one at once. */
export function IdentitiesScreen({ startsAdding = false }: { startsAdding?: boolean }) {
  const { query, active } = useIdentities()
  const openCardEditor = useOpenCardEditor()
  const [editor, setEditor] = useState<IdentityEditorRequest | null>(
    startsAdding ? { mode: 'add' } : null,
  )
  const change = useApiMutation('change identity', sendChange)
  const isChanging = change.state.status === 'running'
  const inUse = (query.data ?? []).filter(({ archivedAt }) => !archivedAt)

  async function editCard({ id }: Identity) {
    if (id === active?.id || (await change.mutate({ id, kind: 'active' }))) openCardEditor()
  }

  function openActions(identity: Identity) {
    if (isChanging) return
    const { id, kind, isDefault, label } = identity
    const run = (what: IdentityChange['kind']) => () => void change.mutate({ id, kind: what })
    showAppSheet({
      title: label,
      message: identityDetail(identity),
      rows: [
        {
          label: 'Edit card',
          icon: 'person.text.rectangle',
          onPress: () => void editCard(identity),
        },
        ...(isDefault ? [] : [{ label: 'Set as default', icon: 'star', onPress: run('default') }]),
        {
          label: 'Rename',
          icon: 'pencil',
          onPress: () => setEditor({ mode: 'rename', identity }),
        },
        ...(kind === 'business'
          ? [
              {
                label: 'Edit company',
                icon: 'pencil',
                onPress: () => setEditor({ mode: 'company', identity }),
              },
            ]
          : []),
        { label: 'Archive', icon: 'trash', destructive: true, onPress: run('archive') },
      ],
    })
  }

  return (
    <SettingsPage>
      <SettingsHeader />
      {query.status === 'loading' && !query.data ? (
        <LoadingView label="Loading identities" />
      ) : null}
      {query.status === 'error' ? (
        <ErrorView
          title="Could not load identities"
          error={query.error}
          onRetry={() => void query.reload()}
        />
      ) : null}
      {inUse.length > 0 ? (
        <Panel rows>
          {inUse.map((identity) => (
            <IdentityRow
              key={identity.id}
              identity={identity}
              isActive={identity.id === active?.id}
              disabled={isChanging}
              onPress={() => openActions(identity)}
            />
          ))}
        </Panel>
      ) : null}
      {change.state.status === 'error' ? (
        <FailureLine>{userMessageFor(change.state.error)}</FailureLine>
      ) : null}
      <Button
        label="Add identity"
        variant="primary"
        disabled={query.status !== 'success' || isChanging}
        onPress={() => {
          change.reset()
          setEditor({ mode: 'add' })
        }}
      />
      {editor ? <IdentityEditor editor={editor} onClose={() => setEditor(null)} /> : null}
    </SettingsPage>
  )
}

async function sendChange(api: OrvoApi, { id, kind }: IdentityChange): Promise<true> {
  if (kind === 'default') await api.setDefaultIdentity(id)
  else if (kind === 'active') await api.setActiveIdentity(id)
  else await api.archiveIdentity(id)
  return true
}

/** Goes to the card's editor with the card beneath it, unless the user has left this page since. */
function useOpenCardEditor() {
  const router = useRouter()
  const navigation = useNavigation()
  const app = navigation.getParent()
  return () => {
    if (!navigation.isFocused()) return
    const held = heldPage()
    if (held) return router.dismissTo(held)
    router.dismissAll()
    setTimeout(() => {
      // In one step a browser would keep only the editor in its history.
      if (!isEditorOpen(app?.getState())) router.navigate('/card')
      setTimeout(() => router.navigate('/card/edit'))
    })
  }
}

type OpenPages = { routes: readonly { name: string; state?: OpenPages }[] }

/** The card's tab may hold text that is not saved yet. */
const isEditorOpen = (pages?: OpenPages): boolean =>
  Boolean(pages?.routes.some(({ name, state }) => name === 'edit' || isEditorOpen(state)))
