import { LeadToStart } from '@/ui/navigation/LeadToStart'

export default function SentryTest() {
  return <LeadToStart />
}
