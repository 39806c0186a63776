import { View } from 'react-native'

import { describeDueDate } from '@/foundations/words/nextStepWords'
import type { ShownPromise } from '@/meetings/handoff/recapCopies'
import { AppText } from '@/ui/text/AppText'

import { BulletRow } from './BulletRow'
import { RecapPromiseTick, type UpdateTick } from './RecapPromiseTick'

type RecapPromiseRowProps = {
  promise: ShownPromise
  owner: string | null
  today: string
  updateTick?: UpdateTick
}

/** A promise, with a tick once the backend keeps a record of it. */
export function RecapPromiseRow({ promise, owner, today, updateTick }: RecapPromiseRowProps) {
  const { text, dueDate, record } = promise
  const content = (
    <>
      {owner ? <AppText variant="bodyStrong">{`${owner}: `}</AppText> : null}
      {text}
      {dueDate ? <AppText tone="muted">{` · ${describeDueDate(dueDate, today)}`}</AppText> : null}
    </>
  )
  return record && updateTick ? (
    <View role="listitem">
      <RecapPromiseTick record={record} updateTick={updateTick}>
        {content}
      </RecapPromiseTick>
    </View>
  ) : (
    <BulletRow>{content}</BulletRow>
  )
}
