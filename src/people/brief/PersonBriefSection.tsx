import type { Brief } from '@/foundations/api/meetingRecords'
import { DocSection } from '@/ui/states/Section'

import { BriefDetails } from './BriefDetails'
import { BRIEF_HEADING, type BriefNextStep } from './briefWording'

export type PersonBriefSectionProps = {
  personId: string
  /** From `usePageBrief`. */
  brief: Brief | null
  nextStep: BriefNextStep | null
  zone: string
  now: Date
}

/** The last meeting and the next step; the person's page has promises and facts elsewhere. */
export function PersonBriefSection({ brief, ...details }: PersonBriefSectionProps) {
  if (!brief || !(brief.lastMeeting || details.nextStep)) return null
  return (
    <DocSection label={BRIEF_HEADING}>
      <BriefDetails brief={brief} lastMetOnly {...details} />
    </DocSection>
  )
}
