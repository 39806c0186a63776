type RouteOfAddress = { name: string; state?: { routes: readonly RouteOfAddress[] } }

/**
 * All tabs share the address of a person, and the router opens it in the first of them. Who reloads the
 * page or follows a link expects a person among the people.
 */
export function peopleInTheirTab<State extends { routes: readonly { name: string }[] }>(
  opened: State,
): State {
  const person = (opened.routes.at(-1) as RouteOfAddress | undefined)?.state?.routes.at(-1)
  if (person?.name !== 'person/[personId]') return opened
  const state = { routes: [{ name: 'people' }, person] }
  return { ...opened, routes: [...opened.routes.slice(0, -1), { name: '(people)', state }] }
}
