import { useSyncExternalStore } from 'react'

// Straight from the browser: React Native's web layer mixes up its listeners when one goes away.
const question =
  typeof window !== 'undefined' && typeof window.matchMedia === 'function'
    ? window.matchMedia('(prefers-reduced-motion: reduce)')
    : null

const subscribe = (listener: () => void) => {
  question?.addEventListener('change', listener)
  return () => question?.removeEventListener('change', listener)
}

/** Whether the person asked their device for less motion. */
export const useReduceMotion = (_tag: string): boolean =>
  useSyncExternalStore(subscribe, () => question?.matches ?? false)
