import { Banner } from '../kit/Banner'
import {
  LIMIT_REACHED_SAVED,
  LIMIT_REACHED_STOPPED,
  LIMIT_REACHED_TITLE,
  limitNearCopy,
  limitNoticeFor,
} from '../recorder/lengthLimit'

export function LimitNearNotice({ elapsedMs }: { elapsedMs: number }) {
  const notice = limitNoticeFor(elapsedMs, 'meeting')
  if (!notice) return null
  return (
    <Banner
      tone={notice === 'one_minute' ? 'bad' : 'warn'}
      icon="clock.fill"
      {...limitNearCopy(notice, elapsedMs)}
    />
  )
}

export const LimitReachedNotice = ({ saved }: { saved: boolean }) => (
  <Banner
    tone="warn"
    icon="clock.fill"
    title={LIMIT_REACHED_TITLE}
    body={saved ? LIMIT_REACHED_SAVED : LIMIT_REACHED_STOPPED}
  />
)
