import type { MeetingDetail, Recap } from '@/foundations/api/meetingRecords'

/** Only of a ready meeting: one that is written again, or failed, never shows its older recap. */
export const shownRecap = (detail: MeetingDetail | null): Recap | null =>
  detail?.meeting.status === 'ready' ? detail.recap : null
