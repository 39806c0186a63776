import { useRouter } from 'expo-router'

import { PressArea } from '@/ui/controls/PressArea'
import { StaleNotice } from '@/ui/states/StaleNotice'
import { hitSize } from '@/ui/theme/tokens'

import { useRecordingStore } from '../store/recordingStore'
import { pendingTitle } from './pendingWording'
import { usePendingRecordings } from './usePendingRecordings'

/** Tells above a list that recordings wait on this device, and leads to them. */
export function PendingUploadsBanner() {
  const router = useRouter()
  const { state } = usePendingRecordings(useRecordingStore())
  const title = pendingTitle(state)
  if (!title) return null
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={`${title}. Open to upload.`}
      onPress={() => router.push('/import')}
      style={{ minHeight: hitSize, justifyContent: 'center' }}
    >
      <StaleNotice title={title} />
    </PressArea>
  )
}
