import { useIsFocused } from 'expo-router'
import { useEffect, useEffectEvent, useState } from 'react'

import { confirm, type Question } from '@/ui/stores/confirm'

import type { RecordingSession } from '../../recorder/useRecordingSession'
import { alertFailure, runLogged } from '../runLogged'
import { useBackAsClose, useLeaveGate } from './leaveGate'
import { hasLiveTake, isSaving, isStarting } from './phases'

type Loss = { label: string; question: Omit<Question, 'onConfirm' | 'onCancel'> }

export type ClosingWording = {
  /** Names the deletion in the log. */
  operation: string
  /** While the take is being recorded. */
  discard: Loss
  /** When it could not be saved or sent. */
  delete: Loss
  whileUploading: string
  uploadFailed: string
}

export type Closing = {
  label?: string
  /** Absent while the take is on its way into the store: nothing may close then. */
  close?: () => void
  leave: () => void
  askDelete: () => void
  /** A question is open, or its yes is being carried out. The screen must stay until then. */
  isDeciding: boolean
}

/** How a recorder screen closes, phase by phase. Going back does the same as the close button. */
export function useClosing(
  { status, discard }: Pick<RecordingSession, 'status' | 'discard'>,
  wording: ClosingWording,
): Closing {
  const gate = useLeaveGate()
  const [isDeciding, setDeciding] = useState(false)

  const leave = useEffectEvent(() => gate.leave())
  const isGone = useIsFocused() && status.phase === 'gone'
  useEffect(() => {
    if (isGone) leave()
  }, [isGone])

  function ask({ question }: Loss) {
    if (isDeciding) return
    setDeciding(true)
    confirm({
      ...question,
      onCancel: () => setDeciding(false),
      onConfirm: () =>
        runLogged(wording.operation, discard, gate.leave, (error) => {
          setDeciding(false)
          alertFailure('Could not delete everything')(error)
        }),
    })
  }

  const askDelete = () => ask(wording.delete)
  const button = ((): Pick<Closing, 'label' | 'close'> => {
    switch (status.phase) {
      case 'recording':
      case 'interrupted':
      case 'requesting_permission':
      case 'starting':
        return { label: wording.discard.label, close: () => ask(wording.discard) }
      case 'save_failed':
        return { label: wording.delete.label, close: askDelete }
      case 'upload_failed':
        return { label: wording.uploadFailed, close: gate.leave }
      case 'uploading':
        return { label: wording.whileUploading, close: gate.leave }
      case 'stopping':
      case 'saving':
      case 'done':
        return {}
      default:
        return { label: 'Close', close: gate.leave }
    }
  })()
  useBackAsClose(
    button.close,
    gate,
    isStarting(status) || hasLiveTake(status) || isSaving(status) || status.phase === 'save_failed',
  )
  return { ...button, leave: gate.leave, askDelete, isDeciding }
}
