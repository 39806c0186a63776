import type { ReactNode } from 'react'

import { CopyButton } from '@/ui/handoff/CopyButton'
import { DocSection } from '@/ui/states/Section'
import { AppText } from '@/ui/text/AppText'

/** The few sentences that open every recap. */
export function SummarySection({ text, tools }: { text: string; tools?: ReactNode }) {
  return (
    <DocSection
      label="Summary"
      tools={
        <>
          {tools}
          <CopyButton what="summary" text={() => text.trim()} />
        </>
      }
    >
      <AppText variant="lead">{text}</AppText>
    </DocSection>
  )
}
