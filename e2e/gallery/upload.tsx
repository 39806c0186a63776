import { useState } from 'react'

import { createConvexOrvoApi } from '@/foundations/api/orvoApi'
import { putToTicket } from '@/foundations/live/putToTicket'
import { pageParameter } from '@/platform/links/pageAddress'
import { pickDocument } from '@/platform/sharing/documentPicker'
import { createFileRecordingStore } from '@/recording/store/recordingStore'
import { uploadLocalRecording } from '@/recording/upload/uploadLocalRecording'
import { createMockClient } from '@/sample-backend/createMockClient'
import { createMockConvexClient } from '@/sample-backend/MockConvexClient'
import { Button } from '@/ui/controls/Button'
import { AppText } from '@/ui/text/AppText'

import { GalleryPage } from '../galleryPage'

/** Keeps a chosen recording and sends it to the storage that the address names, as the app does. */
export default function UploadPage() {
  const [state, setState] = useState('Nothing yet')
  const [store] = useState(() => createFileRecordingStore('gallery'))

  async function keep() {
    const [picked] = (await pickDocument(['audio/*'])) ?? []
    if (!picked) return
    await store.save({
      sourceUri: picked.uri,
      transfer: 'copy',
      contentType: 'audio/mp4',
      extension: '.m4a',
      durationSec: null,
      personName: null,
      uploadName: picked.name,
      meeting: {
        source: 'import',
        personId: null,
        context: null,
        startedAt: new Date().toISOString(),
        consentRecorded: true,
      },
    })
    setState('Kept')
  }

  async function upload() {
    const mock = createMockClient({ aiProcessingConsent: true })
    const url = pageParameter('storage') ?? ''
    const api = createConvexOrvoApi(
      createMockConvexClient(mock),
      async (ticket, address, ...rest) => {
        await putToTicket({ ...ticket, url }, address, ...rest)
        await mock.putRecordingFile(ticket, address)
      },
    )
    const [recording] = (await store.list()).recordings
    const { meetingStatus } = await uploadLocalRecording({ api, store }, recording!)
    setState(`Uploaded, ${meetingStatus}`)
  }

  const tell = (error: unknown) => setState(String(error))
  return (
    <GalleryPage title="Uploading">
      <Button label="Choose a recording" onPress={() => void keep().catch(tell)} />
      <Button label="Upload it" onPress={() => void upload().catch(tell)} />
      <AppText>{state}</AppText>
    </GalleryPage>
  )
}
