import { useState } from 'react'

import type { PromiseRecord, PromiseStatus } from '@/foundations/api/meetingRecords'

type Tick = { status: PromiseStatus; /** The record on which it was set. */ on: string | undefined }

/**
 * Shows a tick before the backend has confirmed it. It gives way to the record as soon as that has
 * changed, be it to the same status or, from another device, to a different one.
 */
export function usePromiseTicks(records: readonly PromiseRecord[]) {
  const [ticks, setTicks] = useState<ReadonlyMap<string, Tick>>(new Map())

  const versionOf = (id: string) => records.find((record) => record.id === id)?.updatedAt
  const isOver = ([id, tick]: [string, Tick]) =>
    records.some((record) => record.id === id && record.status === tick.status) ||
    versionOf(id) !== tick.on
  const pending = [...ticks].filter((entry) => !isOver(entry))
  if (pending.length < ticks.size) setTicks(new Map(pending))

  return {
    promises: records.map((record) => {
      const tick = ticks.get(record.id)
      return tick ? { ...record, status: tick.status } : record
    }),
    /** Null takes a tick back that could not be saved. */
    updateTick(id: string, status: PromiseStatus | null) {
      setTicks((previous) => {
        const next = new Map(previous)
        if (status === null) next.delete(id)
        else next.set(id, { status, on: versionOf(id) })
        return next
      })
    },
  }
}
