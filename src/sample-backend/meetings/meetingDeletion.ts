import type { MakeProblem } from '../frame'

export const MOCK_MEETING_DELETION_SCENARIOS = ['ok', 'gone_then_failing'] as const
export type MockMeetingDeletionScenario = (typeof MOCK_MEETING_DELETION_SCENARIOS)[number]

/**
 * Deletes meetings as asked or, to try what a deletion of several then says, finds the first one deleted
 * elsewhere and fails once at the second.
 */
export function createMockMeetingDeletion(
  remove: (meetingId: string) => void,
  scenario: MockMeetingDeletionScenario,
  problem: MakeProblem,
) {
  let asked = 0
  return (meetingId: string): void => {
    asked += 1
    const isTried = scenario === 'gone_then_failing'
    if (isTried && asked === 2) throw problem('internal_error', 'The mock could not delete it')
    remove(meetingId)
    if (isTried && asked === 1) throw problem('not_found', 'Meeting not found')
  }
}
