import type { ActionItem } from '@/foundations/api/meetingRecords'
import { showActionMenu } from '@/ui/stores/actionMenu'
import { promptForText } from '@/ui/stores/textPrompt'

import { type Candidate, cleanOwnerName, matchOwner, ownerChoices } from './actionItemOwners'

const TITLE = 'Who owns this?'

type Owned = {
  item: ActionItem
  items: readonly ActionItem[]
  user: Candidate | null
  people: readonly Candidate[]
}

/** Asks who takes an item on; null stands for nobody. */
export function showOwnerMenu(
  { item, items, user, people }: Owned,
  onChoose: (owner: string | null) => void,
) {
  const written = item.owner?.trim() ?? ''
  const current = (matchOwner(written, user, people)?.displayName ?? written).toLowerCase()
  const choices = ownerChoices(items, user, people).map(({ name, kind }) => ({
    label: kind === 'user' ? `${name} (you)` : name,
    icon: name.toLowerCase() === current ? 'checkmark' : undefined,
    onPress: () => onChoose(name),
  }))
  const someoneElse = {
    label: 'Someone else…',
    icon: 'pencil',
    onPress: () =>
      promptForText({
        title: TITLE,
        message: item.task,
        defaultValue: written,
        saveLabel: 'Save',
        onSave(text) {
          const owner = cleanOwnerName(text)
          if (owner) onChoose(owner)
        },
      }),
  }
  const remove = { label: 'Remove owner', destructive: true, onPress: () => onChoose(null) }
  showActionMenu([...choices, someoneElse, ...(item.owner ? [remove] : [])], TITLE)
}
