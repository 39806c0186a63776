import { LeadToStart } from '@/ui/navigation/LeadToStart'

export default function AdminUsersScreen() {
  return <LeadToStart />
}
