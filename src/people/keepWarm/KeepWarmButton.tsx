import { KEEP_WARM_BUTTON } from '@/people/brief/briefWording'
import { Button } from '@/ui/controls/Button'

import { useKeepWarmOpener } from './KeepWarmHost'
import type { KeepWarmPerson } from './KeepWarmSheet'
import { useKeepWarmSheet } from './useKeepWarmSheet'

export type KeepWarmButtonProps = { person: KeepWarmPerson; disabled?: boolean }

export function KeepWarmButton({ person, disabled = false }: KeepWarmButtonProps) {
  const openInHost = useKeepWarmOpener()
  const own = useKeepWarmSheet()
  const open = openInHost ?? own.open
  return (
    <>
      <Button
        label={KEEP_WARM_BUTTON}
        icon="pencil"
        block={false}
        disabled={disabled}
        accessibilityLabel={`${KEEP_WARM_BUTTON} to ${person.displayName}`}
        accessibilityHint="Orvo writes a short hello for you to send from your own apps"
        onPress={() => open(person)}
      />
      {own.element}
    </>
  )
}
