import { AppText } from '@/ui/text/AppText'

/** Says in one line which lists stayed empty, such as "No blockers or open questions recorded." */
export function AbsentLists({ labels }: { labels: readonly string[] }) {
  const names = labels.map((label) => label.toLowerCase())
  const last = names.pop()
  if (!last) return null
  const all = names.length > 0 ? `${names.join(', ')} or ${last}` : last
  return <AppText variant="small" tone="muted">{`No ${all} recorded.`}</AppText>
}
