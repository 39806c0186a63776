import { useRouter } from 'expo-router'
import { useEffect, useRef, useState } from 'react'

import type { PublicCard } from '@/foundations/api/accountRecords'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { PUBLIC_WEB_ORIGIN } from '@/foundations/limits/publicAddresses'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { dismissModal } from '@/ui/navigation/dismissModal'

import { type PersonPrefill, useAddPersonFlow } from '../picker/addPersonFlow'
import { parseScan, publicCardPrefill } from './parseScan'

/**
 * Takes one code at a time: the camera tells of the same one many times a second. After a code only the
 * user opens the way for another.
 */
export function useScanner() {
  const router = useRouter()
  const flow = useAddPersonFlow()
  const [message, setMessage] = useState<string | null>(null)
  const [card, setCard] = useState<PublicCard | null>(null)
  const lookup = useApiMutation('lookUpPublicCard', async (api, handle: string) => ({
    card: await api.lookUpPublicCard(handle),
  }))
  // Read and written between two drawings of the screen.
  const gate = useRef({ isShown: true, isLocked: false, isHandedOver: false, lastCardCode: '' })
  useEffect(() => {
    const current = gate.current
    current.isShown = true
    return () => {
      current.isShown = false
    }
  }, [])

  function handOver(prefill: PersonPrefill) {
    const current = gate.current
    if (!current.isShown || current.isHandedOver) return
    if (!flow.setPrefill(prefill)) return setMessage('Open Add a person before scanning a card.')
    current.isHandedOver = true
    dismissModal(router)
  }

  async function take(code: string) {
    const current = gate.current
    if (current.isLocked || code === current.lastCardCode) return
    current.isLocked = true
    current.lastCardCode = ''
    setMessage(null)
    const scan = parseScan(code, { orvoOrigin: PUBLIC_WEB_ORIGIN })
    if (scan.kind === 'refused') return setMessage(scan.message)
    if (scan.kind !== 'orvo') return handOver(scan.prefill)

    const found = await lookup.mutate(scan.needsLookup.handle)
    if (!found || !current.isShown) return
    if (!found.card) {
      return setMessage('That Orvo card is not available. Ask them for a new code.')
    }
    current.lastCardCode = code
    setCard(found.card)
  }

  return {
    take: (code: string) => void take(code),
    /** No code can come any more. */
    cameraFailed() {
      gate.current.isLocked = true
      console.warn('[scan] CameraMountError: could not start the camera')
      setMessage('Could not open the camera. Close this screen and try again.')
    },
    isLookingUp: lookup.state.status === 'running',
    message:
      message ?? (lookup.state.status === 'error' ? userMessageFor(lookup.state.error) : null),
    card,
    add: (found: PublicCard) => handOver(publicCardPrefill(found)),
    scanAnother() {
      setCard(null)
      setMessage(null)
      lookup.reset()
      gate.current.isLocked = false
    },
  }
}
