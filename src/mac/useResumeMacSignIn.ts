import { usePathname, useRouter } from 'expo-router'
import { useEffect, useRef } from 'react'

import { peekPendingLinkAt, takePendingLink } from './links/pendingLink'
import { peekPendingSignInAt, takePendingSignIn } from './signIn/pendingSignIn'

/** What to go on with: the one that was kept last. */
export function whichToResume(
  signInAt: number | null,
  linkAt: number | null,
): 'sign-in' | 'link' | null {
  if (signInAt === null) return linkAt === null ? null : 'link'
  return linkAt === null || signInAt >= linkAt ? 'sign-in' : 'link'
}

/**
 * Leads people who had to sign in first back to the Mac that they were about to sign in or link. It waits
 * for the app to have opened on a page, since a browser's first address only leads on to one.
 */
export function useResumeMacSignIn(): void {
  const router = useRouter()
  const isOpen = usePathname() !== '/'
  const hasLooked = useRef(false)
  useEffect(() => {
    if (!isOpen || hasLooked.current) return
    hasLooked.current = true
    const next = whichToResume(peekPendingSignInAt(), peekPendingLinkAt())
    if (next === 'sign-in') {
      const request = takePendingSignIn()
      if (!request) return
      const { challenge, state, name, version } = request
      router.replace({
        pathname: '/mac-sign-in',
        params: { challenge, state, ...(name && { name }), ...(version && { version }) },
      })
    } else if (next === 'link') {
      const code = takePendingLink()
      if (code === null) return
      router.replace(code ? { pathname: '/link', params: { code } } : '/link')
    }
  }, [router, isOpen])
}
