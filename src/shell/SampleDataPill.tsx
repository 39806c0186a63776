import { TopPill } from '@/ui/states/TopPill'

/** Someone who signed in for real must see that this build sends nothing. */
export const SampleDataPill = () => (
  <TopPill
    role="text"
    text="Sample data · nothing is sent to Orvo"
    spoken="Sample data. Nothing is sent to Orvo."
  />
)
