import type { SplitViewProps } from './SplitView.types'

/** Phones show one page at a time. */
export const SplitView = ({ children }: SplitViewProps) => children
