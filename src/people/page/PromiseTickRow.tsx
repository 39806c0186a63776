import { type ReactNode, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import type { PromiseRecord, PromiseStatus } from '@/foundations/api/meetingRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { PressArea } from '@/ui/controls/PressArea'
import { Note } from '@/ui/states/Note'
import { AppText } from '@/ui/text/AppText'
import { hitSize, spacing } from '@/ui/theme/tokens'

import { TickIcon } from '../nextStep/TickIcon'

type PromiseTickRowProps = {
  promise: PromiseRecord
  children: ReactNode
  detail?: string
  small?: boolean
}

/** A promise with its tick, which changes at once and falls back when the backend refuses. */
export function PromiseTickRow({ promise, children, detail, small = false }: PromiseTickRowProps) {
  // Stands for the backend's status from the press until the backend reports the same.
  const [asked, setAsked] = useState<PromiseStatus | null>(null)
  if (asked === promise.status) setAsked(null)
  const update = useApiMutation('updatePromise', (api, status: PromiseStatus) =>
    api.updatePromise(promise.id, status),
  )

  const status = asked ?? promise.status
  const isClosed = status !== 'open'
  const busy = update.state.status === 'running'
  const spoken = status === 'done' ? 'Done' : status === 'dropped' ? 'Dropped' : 'Mark done'
  const line = status === 'dropped' ? 'Dropped' : detail

  async function toggle() {
    const next = isClosed ? 'open' : 'done'
    setAsked(next)
    if (!(await update.mutate(next))) setAsked(null)
  }

  return (
    <View>
      <View style={styles.row}>
        <PressArea
          accessibilityRole="checkbox"
          accessibilityLabel={`${spoken}: ${promise.text}`}
          accessibilityState={{ checked: status === 'done', disabled: busy }}
          disabled={busy}
          onPress={() => void toggle()}
          style={({ pressed }) => [styles.tick, pressed && styles.pressed]}
        >
          <TickIcon done={status === 'done'} size={22} />
        </PressArea>
        <View style={styles.texts}>
          <AppText
            variant={small ? 'small' : 'body'}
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
      {update.state.status === 'error' ? (
        <Note tone="bad" icon="exclamationmark.triangle.fill">
          {`Could not update the promise. ${userMessageFor(update.state.error)}`}
        </Note>
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-start' },
  // The circle, not its touch area, lines up with the heading above and the first line of text.
  tick: {
    width: hitSize,
    height: hitSize,
    marginLeft: -(hitSize - 22) / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, minWidth: 0, paddingVertical: (hitSize - 20) / 2, gap: spacing.xxs },
  closed: { textDecorationLine: 'line-through' },
})
