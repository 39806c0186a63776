import { OrvoAuthProvider } from '@/auth/OrvoAuthProvider'
import { MockBackendProvider } from '@/foundations/api/MockBackendProvider'
import { useRecapRewrites } from '@/meetings/recap/rewrite/useRecapRewrites'
import { WriteAgain, WriteAgainForm } from '@/meetings/recap/rewrite/WriteAgain'
import { DeleteAccount } from '@/settings/account/DeleteAccount'
import { ExportData } from '@/settings/account/ExportData'
import { AlertHost } from '@/ui/hosts/AlertHost'

import { GalleryPage, Specimen } from '../galleryPage'

/** Forms of single features that stand by themselves, over a sample account. */
export default function FeaturesPage() {
  return (
    <OrvoAuthProvider>
      <AlertHost />
      <MockBackendProvider>
        <GalleryPage title="Features">
          <Specimen title="Export of an account">
            <ExportData />
          </Specimen>
          <Specimen title="Deletion of an account">
            <DeleteAccount />
          </Specimen>
          <Specimen title="Another recap">
            <AnotherRecap />
          </Specimen>
        </GalleryPage>
      </MockBackendProvider>
    </OrvoAuthProvider>
  )
}

function AnotherRecap() {
  const rewrites = useRecapRewrites(null)
  return rewrites.place ? (
    <WriteAgainForm rewrites={rewrites} />
  ) : (
    <WriteAgain onOpen={() => rewrites.openForm('top')} />
  )
}
