import { ActivityIndicator, View } from 'react-native'

import { AppText } from '../text/AppText'
import { useTheme } from '../theme/useTheme'
import { CentredBox } from './CentredBox'

export function LoadingView({ label }: { label?: string }) {
  const { colors } = useTheme()
  return (
    <CentredBox accessible accessibilityRole="progressbar" accessibilityLabel={label || 'Loading'}>
      <View aria-hidden>
        <ActivityIndicator color={colors.muted} />
      </View>
      {label ? (
        <AppText variant="small" tone="muted" align="center" style={{ maxWidth: '100%' }}>
          {label}
        </AppText>
      ) : null}
    </CentredBox>
  )
}
