import { useRef, useState } from 'react'

import type { Identity } from '@/foundations/api/accountRecords'
import { useApiMutation } from '@/foundations/queries/useApiMutation'
import { showAppSheet } from '@/ui/stores/appSheet'

import { CROP_GIF_NOTE } from './logoChecks'
import { logoNoun } from './logoNoun'
import { pickAndUploadLogo } from './pickAndUploadLogo'
import type { LogoSource } from './pickLogoImage'

export const LOGO_MENU_MESSAGE = `A PNG, JPEG or animated GIF, up to 5 MB. It shows on this card, your card page and link previews. ${CROP_GIF_NOTE}`

type LogoOwner = Pick<Identity, 'id' | 'kind' | 'label' | 'logoUrl'>
type LogoChange = { identity: LogoOwner; website: string | null; source: LogoSource | 'none' }

/** The one way in which an identity's logo or photo changes. */
export function useLogoActions(): {
  /** The identity whose logo is being changed. */
  busyId: string | null
  /** Why the last change failed, until the next one starts. */
  error: unknown
  /** Offers the ways to change it. `website` is the address to look for images at once. */
  openMenu: (identity: LogoOwner, website?: string | null) => void
} {
  const [busyId, setBusyId] = useState<string | null>(null)
  // The state is only seen after the next drawing; a second press can come before that.
  const isRunning = useRef(false)
  const { state, mutate } = useApiMutation(
    'change logo',
    (api, { identity, website, source }: LogoChange) =>
      source === 'none'
        ? api.removeLogo(identity.id)
        : pickAndUploadLogo(api, identity.id, source, { noun: logoNoun(identity), website }),
  )

  async function run(change: LogoChange) {
    if (isRunning.current) return
    isRunning.current = true
    setBusyId(change.identity.id)
    await mutate(change)
    isRunning.current = false
    setBusyId(null)
  }

  function openMenu(identity: LogoOwner, website: string | null = null) {
    if (isRunning.current) return
    const change = (source: LogoChange['source']) => () => void run({ identity, website, source })
    showAppSheet({
      title: menuTitle(identity),
      message: LOGO_MENU_MESSAGE,
      rows: [
        { label: 'Choose from Photos', icon: 'photo', onPress: change('photos') },
        { label: 'Choose a file', icon: 'folder', onPress: change('files') },
        { label: 'Get from website', icon: 'globe', onPress: change('website') },
        ...(identity.logoUrl
          ? [
              {
                label: `Remove ${logoNoun(identity)}`,
                icon: 'trash',
                destructive: true,
                onPress: change('none'),
              },
            ]
          : []),
      ],
    })
  }

  return { busyId, error: state.error, openMenu }
}

function menuTitle({ kind, label, logoUrl }: LogoOwner): string {
  if (kind !== 'business') return logoUrl ? 'Change your photo' : 'Add your photo'
  return logoUrl ? `Change the ${label} logo` : `Add a logo for ${label}`
}
