import { useRouter } from 'expo-router'

import { useIdentities } from '@/foundations/account/useIdentities'
import type { Identity } from '@/foundations/api/accountRecords'
import { showAppSheet } from '@/ui/stores/appSheet'

export const IDENTITY_SHEET_TITLE = 'Use Orvo as'

type Named = Pick<Identity, 'id' | 'label' | 'kind' | 'company'>

const comparable = (text: string) => text.trim().toLocaleLowerCase()

/** What tells an identity from another of the same name; nothing when its label says so already. */
export function identityDetail(identity: Omit<Named, 'id'>): string | undefined {
  const detail = identity.kind === 'personal' ? 'Personal' : identity.company || 'Business'
  return comparable(detail) === comparable(identity.label) ? undefined : detail
}

/** A label for each identity that no other one has. */
export function identitySheetLabels(identities: readonly Named[]): Map<string, string> {
  const withWord = apart(
    identities,
    ({ label }) => label,
    (identity) =>
      identity.kind === 'personal' ? 'Personal' : identity.company?.trim() || 'Business',
  )
  const labelOf = ({ id }: Named) => withWord.get(id)!
  return apart(identities, labelOf, (_identity, place) => String(place + 1))
}

/** Adds a word to every text that several identities share. */
function apart(
  identities: readonly Named[],
  textOf: (identity: Named) => string,
  wordFor: (identity: Named, placeAmongEqual: number) => string,
): Map<string, string> {
  return new Map(
    identities.map((identity) => {
      const text = textOf(identity)
      const equal = identities.filter((other) => comparable(textOf(other)) === comparable(text))
      return [
        identity.id,
        equal.length > 1 ? `${text} · ${wordFor(identity, equal.indexOf(identity))}` : text,
      ]
    }),
  )
}

/** Opens the sheet in which one of the user's identities is picked. */
export function useIdentityMenu() {
  const router = useRouter()
  const { identities } = useIdentities()
  return (
    activeId: string | undefined,
    onPick: (identityId: string) => void,
    title: string = IDENTITY_SHEET_TITLE,
  ) => {
    const labels = identitySheetLabels(identities)
    showAppSheet({
      title,
      rows: [
        ...identities.map((identity) => {
          const label = labels.get(identity.id)!
          return {
            label,
            detail: label === identity.label ? identityDetail(identity) : undefined,
            ...(identity.logoUrl
              ? { imageUrl: identity.logoUrl }
              : { initial: [...identity.label][0]?.toLocaleUpperCase() ?? '' }),
            selected: identity.id === activeId,
            onPress: () => onPick(identity.id),
          }
        }),
        {
          label: 'Manage identities',
          icon: 'gearshape',
          quiet: true,
          onPress: () => router.push('/settings/identities'),
        },
      ],
    })
  }
}
