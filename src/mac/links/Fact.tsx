import { View } from 'react-native'

import { AppText } from '@/ui/text/AppText'

type FactProps = { label: string; value: string; children?: string }

/** One thing to check before something is approved, with a remark under it. */
export const Fact = ({ label, value, children }: FactProps) => (
  <View>
    <AppText variant="small" tone="muted">
      {label}
    </AppText>
    <AppText variant="bodyStrong">{value}</AppText>
    {children ? (
      <AppText variant="small" tone="muted">
        {children}
      </AppText>
    ) : null}
  </View>
)
