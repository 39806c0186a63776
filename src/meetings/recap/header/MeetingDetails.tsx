import { View } from 'react-native'

import type { MeetingDetail } from '@/foundations/api/meetingRecords'
import { useNow } from '@/foundations/time/useNow'
import { AppText } from '@/ui/text/AppText'

import { DetailLine } from './DetailLine'
import { whenAndHowLong } from './meetingMetaLine'
import { MeetingWith } from './MeetingWith'
import type { MeetingPeople } from './useMeetingPeople'

type MeetingDetailsProps = { detail: MeetingDetail; zone: string; people: MeetingPeople }

/** When, with whom and as whom. */
export function MeetingDetails({ detail, zone, people }: MeetingDetailsProps) {
  const when = whenAndHowLong(detail.meeting, zone, useNow())
  return (
    <View>
      {when ? (
        <DetailLine label="When">
          <AppText variant="small">{when}</AppText>
        </DetailLine>
      ) : null}
      <MeetingWith detail={detail} people={people} lines />
    </View>
  )
}
