import { Button } from '@/ui/controls/Button'
import { ActionSlot } from '@/ui/states/Section'

type ShowEarlierProps = { what: string; loading: boolean; onPress: () => void }

export const ShowEarlier = ({ what, loading, onPress }: ShowEarlierProps) => (
  <ActionSlot>
    <Button
      label="Show earlier"
      accessibilityLabel={`Show earlier ${what}`}
      variant="quiet"
      size="small"
      block={false}
      loading={loading}
      onPress={onPress}
    />
  </ActionSlot>
)
