/*
 * Opens a real take session on the phone of a test and hands it back, once its start has settled,
 * together with the in-memory recorder.
 */
import { phone as lent } from '@/platform/testing/phoneInMemory'
import { liveActivity } from '@/widgets/liveActivity'

import { emptyMeetingDetails } from '../../kit/meetingDraft'
import { noopNotifier } from '../../recorder/notifier'
import { createTakeSession } from '../../recorder/takeSession'
import { settle, type Phone } from './phone'

/** The recorder on screen, in the middle of a talk. */
export async function startTalk(phone: Phone) {
  const session = createTakeSession({
    mode: 'meeting',
    autoStart: true,
    initialDetails: emptyMeetingDetails,
    store: phone.store,
    notifier: noopNotifier,
    liveActivity,
  })
  session.connect({
    // `settle` keeps a cut line from rejecting here, and comes back even if the app has died in
    // the call.
    upload: async (recording) => void (await settle(phone.upload(recording))),
    resetUpload: () => {},
    deleteSaved: async () => {},
  })
  const close = session.open()
  // Lets the automatic start run before `recorders[0]` is read.
  await settle(null)
  return { ...session, close, recorder: lent.recorders[0]! }
}

export type RunningTalk = Awaited<ReturnType<typeof startTalk>>
