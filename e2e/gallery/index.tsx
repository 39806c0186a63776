import { Link } from 'expo-router'

import { AppText } from '@/ui/text/AppText'

import { FAMILIES } from '../galleryFamilies'
import { GalleryPage } from '../galleryPage'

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
