import { type ReactNode, useState } from 'react'

import type { PromiseRecord, PromiseStatus } from '@/foundations/api/meetingRecords'
import { RecapPromiseTick } from '@/meetings/sections/RecapPromiseTick'

type PromiseTickRowProps = {
  promise: PromiseRecord
  children: ReactNode
  detail?: string
  small?: boolean
}

/** A promise with its tick, as the recap of its meeting has it. */
export function PromiseTickRow({ promise, ...row }: PromiseTickRowProps) {
  // Stands for the backend's status from the press until the backend reports the same.
  const [asked, setAsked] = useState<PromiseStatus | null>(null)
  if (asked === promise.status) setAsked(null)
  return (
    <RecapPromiseTick
      record={{ ...promise, status: asked ?? promise.status }}
      updateTick={(_id, status) => setAsked(status)}
      {...row}
    />
  )
}
