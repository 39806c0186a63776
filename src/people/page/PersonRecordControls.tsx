import { useRouter } from 'expo-router'

import type { Person } from '@/foundations/api/meetingRecords'
import { RecordInMenuBarNote } from '@/mac/window/recordGuard'
import { Button } from '@/ui/controls/Button'
import { openRecorder } from '@/ui/navigation/openRecorder'
import { useCanRecordHere } from '@/ui/navigation/useCanRecordHere'
import { Icon } from '@/ui/text/Icon'
import { useTheme } from '@/ui/theme/useTheme'

/** Records a conversation with the person, or a note about one that could not be recorded. */
export function PersonRecordControls({
  person: { id, displayName },
}: {
  person: Pick<Person, 'id' | 'displayName'>
}) {
  const router = useRouter()
  const { colors } = useTheme()
  if (!useCanRecordHere()) return <RecordInMenuBarNote align="left" />
  return (
    <>
      <Button
        label="Record"
        icon={<Icon name="mic.fill" size={15} color={colors.orvo} />}
        variant="quiet"
        size="small"
        block={false}
        accessibilityHint={`Records a conversation with ${displayName}`}
        onPress={() => openRecorder(router, id)}
      />
      <Button
        label="Debrief"
        icon="waveform"
        variant="quiet"
        size="small"
        block={false}
        accessibilityHint="Speak a short note after a call you could not record"
        onPress={() => router.push({ pathname: '/debrief', params: { personId: id } })}
      />
    </>
  )
}
