import type { ComponentType } from 'react'

export type ReportOptions = {
  tags?: Readonly<Record<string, unknown>>
  context?: Readonly<Record<string, unknown>>
}
export type ReportLevel = 'info' | 'warning' | 'error'

export function captureException(thrown: unknown, code: string, options?: ReportOptions): void {}
export function captureMessage(code: string, options?: ReportOptions, level?: ReportLevel): void {}
export function wrapRoot<Props extends Record<string, unknown>>(
  root: ComponentType<Props>,
): ComponentType<Props> {
  return root
}
export function isExpectedError(thrown: unknown): boolean {
  return false
}
