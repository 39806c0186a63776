import { useNavigationContainerRef } from 'expo-router'
import { CommonActions } from 'expo-router/react-navigation'
import { useSyncExternalStore } from 'react'

import type { RecordReference } from '../records'
import { type RouteLike, shownRecord, stackStateFor, type StackStateLike } from './splitRules'

type Seen = { isKnown: boolean; record: RecordReference | null; routes: readonly string[] }

/** Follows one stack from outside, and rewrites it as a whole. */
export function useStackInPane(group: string) {
  const container = useNavigationContainerRef()

  const state = (): StackStateLike | null =>
    container.current?.isReady()
      ? stackStateFor(container.current.getRootState() as StackStateLike | undefined, group)
      : null

  // One text for all that matters here: other navigation then changes nothing.
  const seen = useSyncExternalStore(
    (changed) => container.current?.addListener('state', changed) ?? (() => {}),
    () => {
      const stack = state()
      return JSON.stringify({
        isKnown: stack !== null,
        record: shownRecord(stack),
        routes: stack?.routes.map(({ key, name }) => key ?? name) ?? [],
      } satisfies Seen)
    },
  )
  const { isKnown, record, routes } = JSON.parse(seen) as Seen

  return {
    /** False for the moment in which the router starts. */
    isKnown,
    record,
    /** Changes with every change of the stack's pages. */
    routesKey: routes.join(' '),
    /** The stack as it is now, or null while it can't be rewritten. */
    usable(): (StackStateLike & { key: string }) | null {
      const stack = state()
      return stack?.key && stack.stale === false ? { ...stack, key: stack.key } : null
    },
    rewrite(key: string, next: readonly RouteLike[]) {
      container.current?.dispatch({
        ...CommonActions.reset({
          index: next.length - 1,
          routes: next.map(({ name, key, params, state }) => ({ name, key, params, state })),
        } as Parameters<typeof CommonActions.reset>[0]),
        target: key,
      })
    },
  }
}
