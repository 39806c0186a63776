import type { GestureResponderEvent } from 'react-native'

import { PressArea, type PressAreaProps } from '../controls/PressArea'
import { useOpenRecord } from './recordRoutes'
import type { RecordReference } from './records'

type RecordLinkProps = { record: RecordReference } & Pick<
  PressAreaProps,
  'accessibilityLabel' | 'style' | 'children'
>

/** A name in a text that leads to its person or recap. It has an address, so it also opens in a new tab. */
export function RecordLink({ record, ...look }: RecordLinkProps) {
  const open = useOpenRecord()

  function press(event: GestureResponderEvent) {
    const { metaKey, ctrlKey, shiftKey } = event.nativeEvent as unknown as MouseEvent
    if (metaKey || ctrlKey || shiftKey) return
    event.preventDefault()
    open(record)
  }

  return (
    <PressArea
      {...{ href: `/${record.kind}/${encodeURIComponent(record.id)}` }}
      accessibilityRole="link"
      onPress={press}
      {...look}
    />
  )
}
