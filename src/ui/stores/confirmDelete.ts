import { confirm } from './confirm'

export const DELETE_MEETING_TITLE = 'Delete this meeting?'
export const DELETE_MEETING_BODY =
  'This deletes the recording, its transcript, the recap and the follow-up drafts for this meeting. Reminders you set stay. This cannot be undone.'

const PEOPLE_TAIL =
  'Your meetings with them, their recaps and your reminders stay, no longer linked to them. This cannot be undone.'
const MEETINGS_TAIL = 'Reminders you set stay. This cannot be undone.'

const people = (count: number) => (count === 1 ? '1 person' : `${count} people`)
const meetings = (count: number) => (count === 1 ? '1 meeting' : `${count} meetings`)

export const deletePersonTitle = (name: string) => `Delete ${name}?`
export const deletePersonBody = (name: string) =>
  `This deletes ${name}, their timeline, the details they shared with you and any selfie. ${PEOPLE_TAIL}`

export const deletePeopleTitle = (count: number) => `Delete ${people(count)}?`
export const deletePeopleBody = (count: number) =>
  count === 1
    ? `This deletes the person you selected, their timeline, the details they shared with you and any selfie. ${PEOPLE_TAIL}`
    : `This deletes the ${count} people you selected, their timelines, the details they shared with you and any selfies. ${PEOPLE_TAIL}`

export const deleteMeetingsTitle = (count: number) => `Delete ${meetings(count)}?`
export const deleteMeetingsBody = (count: number) =>
  count === 1
    ? `This deletes the recording, its transcript, the recap and the follow-up drafts for the meeting you selected. ${MEETINGS_TAIL}`
    : `This deletes the recordings, their transcripts, the recaps and the follow-up drafts for the ${count} meetings you selected. ${MEETINGS_TAIL}`

export const couldNotDeletePeopleTitle = (count: number) => `Could not delete ${people(count)}`
export const couldNotDeleteMeetingsTitle = (count: number) => `Could not delete ${meetings(count)}`

export const bulkDeleteFailureBody = (deleted: number, failed: number, message: string) =>
  deleted === 0 ? message : `${deleted} deleted, ${failed} not deleted. ${message}`

export function confirmDelete(title: string, body: string, onDelete: () => void) {
  confirm({
    title,
    message: body,
    destructive: 'Delete',
    onConfirm: onDelete,
  })
}
