import { useNavigation, useRouter } from 'expo-router'

import { dismissModalOnto } from '@/ui/navigation/dismissModal'

type RecapParams = { meetingId: string; stopped?: 'limit' }

/** Closes a recorder or Import onto a recap, or onto a new person who was being typed in beneath. */
export function useLeadToRecap(): (params: RecapParams) => void {
  const router = useRouter()
  const navigation = useNavigation()
  return (params) => {
    const isOverForm = navigation.getState()?.routes.some(({ name }) => name === 'people/add')
    if (isOverForm) router.dismissTo('/people/add')
    else dismissModalOnto(router, { pathname: '/recap/[meetingId]', params })
  }
}
