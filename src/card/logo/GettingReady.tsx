import { StyleSheet, View } from 'react-native'

import { Button } from '@/ui/controls/Button'
import { Screen } from '@/ui/screen/Screen'
import { LoadingView } from '@/ui/states/LoadingView'

import { cancelLogoFlow } from './logoFlow'

export const GettingReady = () => (
  <Screen scroll={false} edges={['top', 'bottom']}>
    <View style={styles.working}>
      <LoadingView label="Getting the image ready" />
    </View>
    <Button label="Cancel" variant="ghost" onPress={cancelLogoFlow} />
  </Screen>
)

const styles = StyleSheet.create({ working: { flex: 1, justifyContent: 'center' } })
