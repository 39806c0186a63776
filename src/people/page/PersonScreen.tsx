import { api } from '@/foundations/api/functionReferences'
import { useOrvoRecord } from '@/foundations/queries/useOrvoQuery'
import { TitlePage } from '@/ui/screen/TitlePage'
import { ErrorView } from '@/ui/states/ErrorView'
import { LoadingView } from '@/ui/states/LoadingView'

export function PersonScreen({ personId }: { personId: string }) {
  const person = useOrvoRecord(api.people.people.get, { personId }, 'Person')
  if (person.data) return <TitlePage title={person.data.displayName} />
  if (person.status === 'error')
    return <ErrorView error={person.error} onRetry={() => void person.reload()} />
  return <LoadingView label="Loading this person" />
}
