import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useRef, useState } from 'react'

import { useApi } from '@/foundations/api/backendContext'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { userMessageFor } from '@/foundations/errors/errorTexts'
import { notSent } from '@/foundations/errors/notSent'
import { useIsOffline } from '@/foundations/queries/connection'
import { logFailure } from '@/foundations/reporting/logFailure'
import { showAlert } from '@/platform/notices/alerts'

import { bulkDeleteFailureBody, confirmDelete } from '../stores/confirmDelete'
import { deleteEach } from './deleteEach'

export type BulkSelectionOptions = {
  /** The rows on screen, in their order. Only these can be selected, counted and deleted. */
  shownIds: readonly string[]
  /** Names the deletion in the log, such as "bulkDeleteMeeting". */
  op: string
  deleteOne: (api: OrvoApi, id: string) => Promise<unknown>
  confirmTitle: (count: number) => string
  confirmBody: (count: number) => string
  failureTitle: (count: number) => string
  /** What is selected belongs to one generation of the list; a new number clears it. */
  scopeGeneration?: number
  /** False while the list is covered by another view of the same screen. */
  onScreen?: boolean
}

export type BulkSelection = {
  active: boolean
  deleting: boolean
  selectedIds: string[]
  count: number
  allSelected: boolean
  isSelected: (id: string) => boolean
  begin: () => void
  end: () => void
  toggle: (id: string) => void
  toggleAll: () => void
  /** Asks first. */
  deleteSelected: () => void
}

const NOTHING: ReadonlySet<string> = new Set()

/** The selection mode of a list: pick rows, then delete what was picked. */
export function useBulkSelection(options: BulkSelectionOptions): BulkSelection {
  const { shownIds, op, scopeGeneration, onScreen = true } = options
  const api = useApi()
  const offline = useIsOffline()
  const [active, setActive] = useState(false)
  const [selected, setSelected] = useState(NOTHING)
  const [deleting, setDeleting] = useState(false)
  // Read at the moment of a press, so that two quick ones cannot start two deletions.
  const running = useRef(false)
  const focused = useRef(true)

  const [seen, setSeen] = useState({ scopeGeneration, onScreen })
  if (seen.scopeGeneration !== scopeGeneration || seen.onScreen !== onScreen) {
    setSeen({ scopeGeneration, onScreen })
    if (seen.scopeGeneration !== scopeGeneration) setSelected(NOTHING)
    if (!onScreen && !deleting) leave()
  }

  useFocusEffect(
    useCallback(() => {
      focused.current = true
      return () => {
        focused.current = false
        if (running.current) return
        setActive(false)
        setSelected(NOTHING)
      }
    }, []),
  )

  function leave() {
    setActive(false)
    setSelected(NOTHING)
  }

  const selectedIds = active ? shownSelection(selected, shownIds) : []
  const count = selectedIds.length
  const allSelected = count > 0 && count === shownIds.length

  // A press, and what comes of it later, goes by how things are then. It also keeps the actions the
  // same from one keystroke of a search to the next, so that headers and rows need not be drawn anew.
  const latest = useRef({ scopeGeneration, onScreen, offline, shownIds, allSelected })
  useEffect(() => {
    latest.current = { scopeGeneration, onScreen, offline, shownIds, allSelected }
  })

  function deleteSelected() {
    if (running.current || count === 0) return
    confirmDelete(options.confirmTitle(count), options.confirmBody(count), () => {
      if (latest.current.scopeGeneration === scopeGeneration) void run(selectedIds)
    })
  }

  async function run(ids: readonly string[]) {
    if (running.current) return
    if (latest.current.offline) {
      showAlert({ title: options.failureTitle(ids.length), message: userMessageFor(notSent(op)) })
      return
    }
    const startedIn = latest.current.scopeGeneration
    running.current = true
    setDeleting(true)
    const { deleted, failed } = await deleteEach(ids, (id) => options.deleteOne(api, id))
    running.current = false
    setDeleting(false)

    for (const { error } of failed) {
      logFailure(`[api] ${op} failed`, error, 'api.delete', { tags: { op } })
    }
    const isSameList =
      focused.current && latest.current.onScreen && latest.current.scopeGeneration === startedIn
    if (failed.length === 0 || !isSameList) leave()
    // What is left can be tried again with one press.
    else setSelected(new Set(failed.map(({ id }) => id)))

    if (failed[0]) {
      showAlert({
        title: options.failureTitle(failed.length),
        message: bulkDeleteFailureBody(
          deleted.length,
          failed.length,
          userMessageFor(failed[0].error),
        ),
      })
    }
  }

  function end() {
    if (running.current) return
    setActive(false)
    setSelected(NOTHING)
  }

  function toggle(id: string) {
    const { scopeGeneration: scope, shownIds: shown } = latest.current
    if (running.current || (scope !== undefined && !shown.includes(id))) return
    setSelected((current) => toggleSelected(current, id))
  }

  function toggleAll() {
    if (running.current) return
    setSelected(latest.current.allSelected ? NOTHING : new Set(latest.current.shownIds))
  }

  return {
    active,
    deleting,
    selectedIds,
    count,
    allSelected,
    isSelected: (id) => active && selected.has(id),
    begin: () => setActive(true),
    end,
    toggle,
    toggleAll,
    deleteSelected,
  }
}

export function toggleSelected(selected: ReadonlySet<string>, id: string): ReadonlySet<string> {
  const next = new Set(selected)
  if (!next.delete(id)) next.add(id)
  return next
}

/** A row that a search hides stays picked, but does not count until it is shown again. */
export const shownSelection = (
  selected: ReadonlySet<string>,
  shownIds: readonly string[],
): string[] => shownIds.filter((id) => selected.has(id))
