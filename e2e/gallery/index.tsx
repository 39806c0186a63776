import { Link } from 'expo-router'

import { AppText } from '@/ui/text/AppText'

import { GalleryPage } from '../galleryPage'

const FAMILIES = ['text', 'icons', 'controls', 'forms', 'screen', 'lists', 'states', 'overlays']

export default function Families() {
  return (
    <GalleryPage title="Components">
      {FAMILIES.map((family) => (
        <Link key={family} href={`/${family}`}>
          <AppText tone="link">{family}</AppText>
        </Link>
      ))}
    </GalleryPage>
  )
}
