import { StyleSheet, View } from 'react-native'

import { todaySummary } from '@/foundations/words/todayWords'
import { PendingUploadsBanner } from '@/recording/upload/PendingUploadsBanner'
import { renderHeaderAccount } from '@/settings/HeaderAccountButton'
import { ListHeaderRight } from '@/ui/navigation/ListHeaderRight'
import { RecordFab } from '@/ui/navigation/RecordFab'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'
import { AppText } from '@/ui/text/AppText'

import { TODAY_INSET, TodayPage } from './TodayPage'
import { useToday } from './useToday'

export function TodayScreen() {
  const { query, date } = useToday()
  return (
    <View style={styles.fill}>
      <ListHeaderRight render={renderHeaderAccount} />
      <TodayPage refreshing={query.refreshing} onRefresh={() => void query.refresh()}>
        <PendingUploadsBanner />
        {query.data ? (
          <AppText tone="muted" style={styles.line}>
            {todaySummary(query.data, date) ?? 'Nothing needs you right now.'}
          </AppText>
        ) : query.status === 'error' ? (
          <ErrorView error={query.error} onRetry={() => void query.reload()} />
        ) : (
          <LoadingView />
        )}
      </TodayPage>
      <RecordFab />
    </View>
  )
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  line: { paddingHorizontal: TODAY_INSET, paddingVertical: TODAY_INSET },
})
