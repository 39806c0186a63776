import { useEffect, useRef } from 'react'
import { Platform } from 'react-native'

import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { useForAMoment } from '@/foundations/time/useForAMoment'
import { meetingTitle } from '@/foundations/words/meetingTitle'
import { copyAllText } from '@/meetings/handoff/recapCopies'
import { useRecordingStore } from '@/recording/store/recordingStore'
import { deleteMeetingEverywhere } from '@/recording/upload/deleteEverywhere'
import { useDeleteFlow } from '@/ui/deletion/useDeleteFlow'
import { copyText } from '@/ui/handoff/copyText'
import { type MenuAction, showActionMenu } from '@/ui/stores/actionMenu'
import { confirmDelete, DELETE_MEETING_BODY, DELETE_MEETING_TITLE } from '@/ui/stores/confirmDelete'
import { promptForText } from '@/ui/stores/textPrompt'

import { meetingMetaLine } from './header/meetingMetaLine'
import { shownRecap } from './shownRecap'
import type { PromisesOfRecap } from './usePromisesOfRecap'

export const COPY_ALL_WORDING = {
  action: 'Copy all',
  done: 'Copied the recap.',
  failed: 'Could not copy the recap. Please try again.',
} as const

const COPY_RESULT_MS = 1500

export type MeetingActions = ReturnType<typeof useMeetingActions>

type MeetingActionsInput = WhatIsCopied & {
  refresh: () => void
  writeAgain: () => void
  showVersions: () => void
}

type WhatIsCopied = {
  /** Null until it has been loaded. */
  detail: MeetingDetail | null
  promises: PromisesOfRecap
  zone: string
  today: string
}

/** What can be done with a meeting as a whole, from the menu of its page. */
export function useMeetingActions(meetingId: string, input: MeetingActionsInput) {
  const { detail, refresh, writeAgain, showVersions } = input
  const store = useRecordingStore()
  const copying = useCopyAll(input)
  const rename = useApiMutation('updateMeeting', (api, title: string) =>
    api.updateMeeting(meetingId, { title: title.trim() || null }),
  )
  const deletion = useDeleteFlow({
    record: { kind: 'recap', id: meetingId },
    label: 'deleteMeeting',
    failureTitle: 'Could not delete this meeting',
    run: (api) => deleteMeetingEverywhere(api, store, meetingId),
  })

  function openMenu() {
    const recapActions: MenuAction[] = [
      { label: COPY_ALL_WORDING.action, icon: 'doc.on.doc', onPress: copying.copyAll },
      { label: 'Write again with feedback', icon: 'arrow.clockwise', onPress: writeAgain },
      { label: 'Versions…', icon: 'clock', onPress: showVersions },
    ]
    // A browser has no pulling down.
    const checkAgain = { label: 'Check again', icon: 'arrow.clockwise', onPress: refresh }
    showActionMenu([
      ...(shownRecap(detail) ? recapActions : []),
      ...(Platform.OS === 'web' ? [checkAgain] : []),
      {
        label: 'Rename meeting',
        icon: 'pencil',
        onPress: () =>
          promptForText({
            title: 'Rename meeting',
            defaultValue: detail?.meeting.title ?? '',
            onSave: (title) => void rename.mutate(title),
          }),
      },
      {
        label: 'Delete meeting',
        icon: 'trash',
        destructive: true,
        onPress: () => confirmDelete(DELETE_MEETING_TITLE, DELETE_MEETING_BODY, deletion.start),
      },
    ])
  }

  return {
    openMenu,
    renameError: rename.state.status === 'error' ? rename.state.error : null,
    copyResult: copying.result,
    deletion: deletion.phase,
  }
}

function useCopyAll(page: WhatIsCopied) {
  const [result, tellResult] = useForAMoment<'copied' | 'failed'>(COPY_RESULT_MS)
  // The menu may stay open for a while; what is copied is what the page says by then.
  const latest = useRef(page)
  useEffect(() => {
    latest.current = page
  })

  async function copy() {
    const text = wholeRecapAsText(latest.current)
    if (text === null) return
    const isCopied = await copyText(text, 'recap')
    tellResult(isCopied ? 'copied' : 'failed')
  }

  return { result, copyAll: () => void copy() }
}

function wholeRecapAsText({ detail, promises, zone, today }: WhatIsCopied): string | null {
  const recap = shownRecap(detail)
  if (!detail || !recap) return null
  const { meeting } = detail
  return copyAllText({
    title: meetingTitle(meeting, meeting.people),
    meta: meetingMetaLine(meeting, zone, new Date()),
    content: recap.content,
    today,
    promises: promises.shown ?? undefined,
    theirName: promises.theirName,
    bySpeaker: promises.bySpeaker,
  })
}
