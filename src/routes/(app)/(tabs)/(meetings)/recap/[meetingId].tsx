import { RecapScreen } from '@/shell/later/laterPages'
import { useAddressParts } from '@/shell/useAddressParts'

export default function RecapRoute() {
  const { meetingId = '', line, fact, stopped, tab } = useAddressParts()
  return <RecapScreen {...{ meetingId, line, fact, stopped, tab }} />
}
