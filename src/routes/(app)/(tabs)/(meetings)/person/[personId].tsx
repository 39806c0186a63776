import { PersonScreen } from '@/shell/later/laterPages'
import { useAddressParts } from '@/shell/useAddressParts'

export default function PersonRoute() {
  const { personId = '' } = useAddressParts()
  return <PersonScreen personId={personId} />
}
