import { LeadToStart } from '@/ui/navigation/LeadToStart'

export default function UnknownAddress() {
  return <LeadToStart />
}
