import type { OrvoApi } from '@/foundations/api/orvoApi'

/**
 * Puts on a meeting who was chosen after it had been made, in place of `instead`. Others whom it has by now
 * stay.
 */
export async function addLatePerson(
  api: OrvoApi,
  meetingId: string,
  personId: string,
  instead: string | null,
): Promise<void> {
  const { meeting } = await api.getMeeting(meetingId)
  const personIds = meeting.people.map(({ id }) => id)
  if (personIds.includes(personId)) return
  const others = personIds.filter((id) => id !== instead)
  await api.updateMeeting(meetingId, { personIds: [personId, ...others] })
}
