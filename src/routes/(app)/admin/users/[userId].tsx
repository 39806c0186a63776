import { LeadToStart } from '@/ui/navigation/LeadToStart'

export default function AdminUserScreen() {
  return <LeadToStart />
}
