import { Platform } from 'react-native'

import { createStore } from '@/foundations/createStore'
import { showAlert } from '@/platform/notices/alerts'

import type { SheetRowProps } from '../sheet/SheetRow'
import { createHostStack, type HostStack } from './hostStack'

export type AppSheetRequest = { title: string; message?: string; rows: readonly SheetRowProps[] }
export type ShownAppSheet = AppSheetRequest & { id: number; closeRequested: boolean }

type Sheets = { shown: ShownAppSheet | null; waiting: AppSheetRequest | null }
const NO_SHEETS: Sheets = { shown: null, waiting: null }

export function createAppSheetStore(hosts: HostStack) {
  const sheets = createStore(NO_SHEETS)
  let claimedBy: number | null = null
  let nextId = 1

  const open = (request: AppSheetRequest): ShownAppSheet => ({
    ...request,
    id: nextId++,
    closeRequested: false,
  })

  const isEmpty = () => sheets.get() === NO_SHEETS
  const isFromItsHost = (sheetId: number, hostId: number) =>
    sheets.get().shown?.id === sheetId && hosts.has(hostId)

  function empty() {
    claimedBy = null
    sheets.set(NO_SHEETS)
  }

  /** Leaves the shown sheet and brings up the one that waited behind it. */
  function dismiss() {
    const { waiting } = sheets.get()
    claimedBy = null
    sheets.set(waiting ? { shown: open(waiting), waiting: null } : NO_SHEETS)
  }

  return {
    subscribe: sheets.subscribe,
    snapshot: () => sheets.get().shown,
    show(request: AppSheetRequest) {
      const { shown } = sheets.get()
      if (!shown) sheets.set({ shown: open(request), waiting: null })
      else if (shown.closeRequested) sheets.set({ shown, waiting: request })
      else sheets.set({ shown: { ...shown, closeRequested: true }, waiting: request })
    },
    claim(sheetId: number, hostId: number) {
      if (sheets.get().shown?.id === sheetId) claimedBy = hostId
    },
    complete(sheetId: number, hostId: number, after?: () => void) {
      if (!isFromItsHost(sheetId, hostId)) return
      if (!after) return dismiss()
      // Emptied first, so that the action may open a sheet of its own.
      empty()
      after()
    },
    fallBack(sheetId: number, hostId: number) {
      const { shown } = sheets.get()
      if (!shown || !isFromItsHost(sheetId, hostId)) return
      console.warn('[sheet] the app sheet did not appear; showing the system action sheet instead')
      empty()
      if (Platform.OS === 'ios') showAsSystemAlert(shown)
    },
    hostGone(hostId: number) {
      if (claimedBy === hostId && !isEmpty()) empty()
    },
    dismiss,
    reset() {
      if (!isEmpty()) empty()
    },
  }
}

// The system's alert has a window of its own, so it comes up even when another layer is in the way.
function showAsSystemAlert({ title, message, rows }: AppSheetRequest) {
  showAlert({
    title,
    message,
    buttons: [
      ...rows.map((row) => ({
        text: row.label,
        style: row.destructive ? ('destructive' as const) : ('default' as const),
        onPress: row.onPress,
      })),
      { text: 'Cancel', style: 'cancel' },
    ],
  })
}

export const appSheetHosts = createHostStack()
const store = createAppSheetStore(appSheetHosts)

/** Shows a sheet of rows; one already open closes first and this one follows. */
export const showAppSheet = store.show
export const appSheetSnapshot = store.snapshot
export const subscribeAppSheet = store.subscribe
export const claimAppSheet = store.claim
export const completeAppSheet = store.complete
export const fallBackToSystemSheet = store.fallBack
export const appSheetHostGone = store.hostGone
export const dismissAppSheet = store.dismiss
export const resetAppSheet = store.reset
