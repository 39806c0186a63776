import { api } from '@/foundations/api/functionReferences'
import { useOrvoPages } from '@/foundations/queries/useOrvoPages'
import { personHeadline } from '@/foundations/words/peopleWords'
import { PendingUploadsBanner } from '@/recording/upload/PendingUploadsBanner'
import { ListRow } from '@/ui/lists/ListRow'
import { renderHeaderAccount } from '@/settings/HeaderAccountButton'
import { ListHeaderRight } from '@/ui/navigation/ListHeaderRight'
import { RecordFab } from '@/ui/navigation/RecordFab'
import { useOpenRecord } from '@/ui/navigation/recordRoutes'
import { PagedList } from '@/ui/lists/PagedList'
import { AppText } from '@/ui/text/AppText'
import { Avatar } from '@/ui/text/Avatar'

export function PeopleScreen() {
  const people = useOrvoPages(api.people.people.list, {})
  const open = useOpenRecord()
  return (
    <>
      <ListHeaderRight render={renderHeaderAccount} />
      <PagedList pages={people} notices={<PendingUploadsBanner />} empty="No one here yet">
        {(person) => (
          <ListRow
            key={person.id}
            leading={<Avatar name={person.displayName} id={person.id} />}
            accessibilityLabel={person.displayName}
            onPress={() => open({ kind: 'person', id: person.id })}
          >
            <AppText variant="bodyStrong" numberOfLines={1}>
              {person.displayName}
            </AppText>
            {personHeadline(person) ? (
              <AppText variant="small" tone="muted" numberOfLines={1}>
                {personHeadline(person)}
              </AppText>
            ) : null}
          </ListRow>
        )}
      </PagedList>
      <RecordFab />
    </>
  )
}
