import { useRouter } from 'expo-router'
import { useState } from 'react'

import type { Fact } from '@/foundations/api/meetingRecords'
import { describeError } from '@/foundations/errors/errorTexts'
import type { TranscriptFocus } from '@/meetings/transcript/transcriptModel'

import { type RecapTab, recapTabOrNull, viewOfTab } from './recapTabs'

/** Where an address leads in a recap, as texts. */
export type PlaceInRecap = {
  /** The transcript opens on this line. */
  line?: string
  /** The learned fact whose quote stands out on that line. */
  fact?: string
  tab?: string
}

/** The number of a transcript line as an address tells it. */
export const lineInAddress = (line: string | undefined): number | null =>
  line !== undefined && /^\d{1,6}$/.test(line) ? Number(line) : null

/** Which view of a recap is open, and on which line of the transcript. The address has a say in both. */
export function useRecapTab(address: PlaceInRecap) {
  const router = useRouter()
  const line = lineInAddress(address.line)
  const [chosen, setChosen] = useState<RecapTab | null>(null)
  const [seenInAddress, setSeenInAddress] = useState(address.tab)
  const [opened, setOpened] = useState<TranscriptFocus | null>(null)
  // A tab put into the address from outside wins over an earlier choice.
  if (address.tab !== seenInAddress) {
    setSeenInAddress(address.tab)
    setChosen(null)
  }
  const tab = chosen ?? recapTabOrNull(address.tab) ?? (line === null ? 'summary' : 'transcript')

  function chooseTab(next: RecapTab) {
    setChosen(next)
    try {
      // Whoever comes back to the screen finds the same tab.
      router.setParams({ tab: next })
    } catch (error) {
      console.warn(`[recap] could not put the tab in the address: ${describeError(error)}`)
    }
  }

  return {
    tab,
    view: viewOfTab(tab),
    chooseTab,
    openQuote({ receipt }: Pick<Fact, 'receipt'>) {
      chooseTab('transcript')
      setOpened((previous) => ({
        segmentIndex: receipt.segmentIndex,
        quote: receipt.quote,
        nonce: (previous?.nonce ?? 0) + 1,
      }))
    },
    /** The facts tell which words on the line the address means. */
    focusAmong: (facts: readonly Fact[]): TranscriptFocus | null =>
      opened ??
      (line === null
        ? null
        : {
            segmentIndex: line,
            quote: facts.find(({ id }) => id === address.fact)?.receipt.quote ?? null,
            nonce: 0,
          }),
  }
}
