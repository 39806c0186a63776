import { LinkScreen } from '@/shell/later/laterPages'
import { useAddressParts } from '@/shell/useAddressParts'

export default function LinkRoute() {
  const { code } = useAddressParts()
  return <LinkScreen code={code} />
}
