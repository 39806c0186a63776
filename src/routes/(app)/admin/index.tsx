import { LeadToStart } from '@/ui/navigation/LeadToStart'

export default function AdminOverviewScreen() {
  return <LeadToStart />
}
