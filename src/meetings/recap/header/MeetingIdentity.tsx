import { useIdentityMenu } from '@/card/identities/useIdentityMenu'
import { useIdentities } from '@/foundations/account/useIdentities'
import type { Meeting } from '@/foundations/api/meetingRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { PressArea } from '@/ui/controls/PressArea'
import { AppText } from '@/ui/text/AppText'
import { useControlMetrics } from '@/ui/theme/controlMetrics'
import { hitSize } from '@/ui/theme/tokens'

/** The identity that a meeting is filed under; there is none to show for people who have only one. */
export function useMeetingIdentity({ id, identityId }: Pick<Meeting, 'id' | 'identityId'>) {
  const { switchable, allIdentities } = useIdentities()
  const { state, mutate } = useApiMutation('update meeting identity', (api, chosenId: string) =>
    api.updateMeeting(id, { identityId: chosenId }),
  )
  return {
    current: switchable ? allIdentities.find((identity) => identity.id === identityId) : undefined,
    state,
    fileUnder: (chosenId: string) => void mutate(chosenId),
  }
}

type MeetingIdentityProps = {
  identity: ReturnType<typeof useMeetingIdentity>
  /** The "As" stands beside it already. */
  short: boolean
}

export function MeetingIdentity({ identity, short }: MeetingIdentityProps) {
  const { current, state, fileUnder } = identity
  const { compact } = useControlMetrics()
  const openMenu = useIdentityMenu()
  if (!current) return null
  const spoken = `As ${current.label}`
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel={spoken}
      disabled={state.status === 'running'}
      onPress={() => openMenu(current.id, fileUnder, 'File this meeting as')}
      style={({ pressed }) => ({
        minHeight: compact ? 32 : hitSize,
        justifyContent: 'center',
        alignSelf: 'flex-start',
        opacity: pressed || state.status === 'running' ? 0.6 : 1,
      })}
    >
      <AppText variant={short ? 'small' : 'caption'} tone="orvo">
        {short ? current.label : spoken}
      </AppText>
    </PressArea>
  )
}
