import { useIsFocused, useNavigation, usePathname, useRouter } from 'expo-router'
import { useEffect, useEffectEvent, useRef } from 'react'

import { closeAlerts } from '@/platform/notices/alerts'
import { askBeforePageCloses, holdBrowserBack } from '@/ui/navigation/browserBack'
import { confirm } from '@/ui/stores/confirm'

/** What would be lost by leaving now, or left to itself. */
export type Unfinished = 'saving' | 'changes' | null

const QUESTIONS = {
  saving: {
    title: 'Your card is still being saved',
    message: 'It will be saved when the connection returns.',
    stay: 'Stay',
    leave: 'Leave',
  },
  changes: {
    title: 'Discard your changes?',
    message: 'Your card stays as it was.',
    stay: 'Keep editing',
    leave: 'Discard',
  },
}

/** Every way out of the editor asks first while something is unfinished. */
export function useLeaveGuard(unfinished: Unfinished) {
  const router = useRouter()
  const navigation = useNavigation()
  const latest = useRef(unfinished)
  const isThere = useRef(true)
  const isLeaving = useRef(false)
  const isAsking = useRef(false)
  useEffect(() => {
    latest.current = unfinished
  })
  useEffect(() => {
    isThere.current = true
    return () => {
      isThere.current = false
    }
  }, [])

  /** Back to the page beneath; an editor opened by its address may have none. */
  function goBack() {
    if (navigation.getState()?.index) navigation.goBack()
    else router.replace('/card')
  }

  /** Leaves by a way that was stopped before, or simply back. */
  function leave(go = goBack) {
    // A question can outlast its screen: the page shown by then must not go for it.
    if (!isThere.current) return
    isLeaving.current = true
    // The card was saved while the question stood.
    if (isAsking.current) closeAlerts()
    go()
  }

  function askToLeave(go?: () => void) {
    const asked = latest.current
    if (!asked) return leave(go)
    if (isAsking.current) return
    isAsking.current = true
    const answered = (then?: () => void) => () => {
      isAsking.current = false
      then?.()
    }
    // A save can be refused while its question stands: then there are changes to lose after all.
    const goOn = () => (latest.current === asked ? leave(go) : askToLeave(go))
    const question = QUESTIONS[asked]
    confirm({
      title: question.title,
      message: question.message,
      cancel: question.stay,
      destructive: question.leave,
      onConfirm: answered(goOn),
      onCancel: answered(),
    })
  }

  const isHeld = useEffectEvent(() => unfinished !== null && !isLeaving.current)
  const ask = useEffectEvent(askToLeave)
  useEffect(
    () =>
      navigation.addListener('beforeRemove', (event) => {
        if (!isHeld()) return
        event.preventDefault()
        ask(() => navigation.dispatch(event.data.action))
      }),
    [navigation],
  )

  const hasUnfinished = unfinished !== null
  const isInFront = useIsFocused()
  const path = usePathname()
  useEffect(() => {
    if (hasUnfinished && isInFront) return holdBrowserBack(path, (goOn) => ask(goOn))
  }, [hasUnfinished, isInFront, path])
  useEffect(() => {
    if (hasUnfinished) return askBeforePageCloses()
  }, [hasUnfinished])

  return { leave: () => leave(), askToLeave: () => askToLeave() }
}
