import { QuietAction } from '@/ui/states/QuietAction'

type ShowEarlierProps = { what: string; loading: boolean; onPress: () => void }

export const ShowEarlier = ({ what, loading, onPress }: ShowEarlierProps) => (
  <QuietAction
    label="Show earlier"
    accessibilityLabel={`Show earlier ${what}`}
    loading={loading}
    onPress={onPress}
  />
)
