import type { ReactNode } from 'react'

/** On a phone the splash screen still covers the app. */
export const Waiting = (_: { children?: ReactNode }) => null
