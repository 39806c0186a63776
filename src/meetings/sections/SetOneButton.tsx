import type { PersonSummary } from '@/foundations/api/meetingRecords'
import { Button } from '@/ui/controls/Button'

export type SetOneButtonProps = {
  person: Pick<PersonSummary, 'id' | 'displayName'>
  onPress: () => void
}

/** Offers a next step where the conversation came to none. */
export const SetOneButton = ({ person, onPress }: SetOneButtonProps) => (
  <Button
    label="Set one"
    icon="calendar"
    size="small"
    block={false}
    accessibilityLabel={`Set a next step with ${person.displayName}`}
    onPress={onPress}
  />
)
