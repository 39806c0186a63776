import { serve } from './serve'

/** One server of the component page for the whole run; the stories find it in GALLERY_URL. */
export default async function startGallery() {
  const { url, close } = await serve('gallery')
  process.env.GALLERY_URL = url
  return close
}
