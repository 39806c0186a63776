import type { SessionStatus } from '../../recorder/recorderState'

type In<Phase extends SessionStatus['phase']> = Extract<SessionStatus, { phase: Phase }>

export const hasLiveTake = (status: SessionStatus): status is In<'recording' | 'interrupted'> =>
  status.phase === 'recording' || status.phase === 'interrupted'

export const isStarting = (
  status: SessionStatus,
): status is In<'requesting_permission' | 'starting'> =>
  status.phase === 'requesting_permission' || status.phase === 'starting'

export const isBeforeTake = (
  status: SessionStatus,
): status is In<'idle' | 'permission_denied' | 'start_failed'> =>
  status.phase === 'idle' || status.phase === 'permission_denied' || status.phase === 'start_failed'

export const isSaving = (status: SessionStatus): status is In<'stopping' | 'saving'> =>
  status.phase === 'stopping' || status.phase === 'saving'

/** The length of the take in hand. */
export const elapsedOf = (status: SessionStatus): number =>
  hasLiveTake(status) || isSaving(status) ? status.elapsedMs : 0
