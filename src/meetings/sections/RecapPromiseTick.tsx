import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import type { PromiseRecord, PromiseStatus } from '@/foundations/api/meetingRecords'
import { useOneAtATime } from '@/foundations/background/useOneAtATime'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { TickBox } from '@/ui/controls/TickBox'
import { FailureNote } from '@/ui/states/Failure'
import { AppText } from '@/ui/text/AppText'
import { hitSize, spacing, typography } from '@/ui/theme/tokens'

export type UpdateTick = (promiseId: string, status: PromiseStatus | null) => void

export type RecapPromiseTickProps = {
  record: Pick<PromiseRecord, 'id' | 'text' | 'status'>
  updateTick: UpdateTick
  children: ReactNode
  /** A second line; a dropped promise says so instead. */
  detail?: string
  small?: boolean
}

const STATE_WORDS = { open: 'Mark done', done: 'Done', dropped: 'Dropped' } as const

/** A promise to tick. The tick shows at once and is taken back when it could not be saved. */
export function RecapPromiseTick(props: RecapPromiseTickProps) {
  const { updateTick, children, detail, small = false } = props
  const { id, text, status } = props.record
  const { state, mutate } = useApiMutation('updatePromise', (api, next: PromiseStatus) =>
    api.updatePromise(id, next),
  )
  const oneAtATime = useOneAtATime()

  async function tick() {
    const next = status === 'open' ? 'done' : 'open'
    updateTick(id, next)
    const saved = await mutate(next)
    if (!saved) updateTick(id, null)
  }

  const isClosed = status !== 'open'
  const variant = small ? 'small' : 'body'
  const line = status === 'dropped' ? 'Dropped' : detail
  return (
    <View>
      <View style={styles.row}>
        <TickBox
          done={status === 'done'}
          label={`${STATE_WORDS[status]}: ${text}`}
          disabled={state.status === 'running'}
          onPress={() => void oneAtATime(tick)}
        />
        <View
          style={[styles.text, { paddingVertical: (hitSize - typography[variant].lineHeight) / 2 }]}
        >
          <AppText
            variant={variant}
            tone={isClosed ? 'muted' : 'ink'}
            style={isClosed && styles.closed}
          >
            {children}
          </AppText>
          {line ? (
            <AppText variant="small" tone="muted">
              {line}
            </AppText>
          ) : null}
        </View>
      </View>
      {state.status === 'error' ? (
        <FailureNote>{`Could not update the promise. ${userMessageFor(state.error)}`}</FailureNote>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  text: { flex: 1, minWidth: 0, gap: spacing.xxs },
  closed: { textDecorationLine: 'line-through' },
})
