import { useNavigation } from 'expo-router'
import { useEffect } from 'react'

import type { Person } from '@/foundations/api/meetingRecords'
import { firstName } from '@/foundations/words/peopleWords'
import { HeaderIconButton } from '@/ui/controls/HeaderIconButton'
import { showActionMenu } from '@/ui/stores/actionMenu'
import { confirmDelete, deletePersonBody, deletePersonTitle } from '@/ui/stores/confirmDelete'

/** The page's header: whose page it is, and what can be done about them. Without a person it is bare. */
export function usePersonHeader(
  person: Pick<Person, 'displayName'> | null,
  onDelete: () => Promise<void>,
) {
  const navigation = useNavigation()
  const name = person?.displayName
  useEffect(() => {
    navigation.setOptions(
      name === undefined
        ? { title: '', headerRight: undefined }
        : {
            title: firstName(name),
            headerRight: () => <MoreActions name={name} onDelete={() => void onDelete()} />,
          },
    )
  }, [navigation, name, onDelete])
}

const MoreActions = ({ name, onDelete }: { name: string; onDelete: () => void }) => (
  <HeaderIconButton
    icon="ellipsis.circle"
    fallback="…"
    accessibilityLabel="More actions"
    opensPopover
    onPress={() =>
      showActionMenu([
        {
          label: `Delete ${firstName(name)}`,
          icon: 'trash',
          destructive: true,
          onPress: () => confirmDelete(deletePersonTitle(name), deletePersonBody(name), onDelete),
        },
      ])
    }
  />
)
