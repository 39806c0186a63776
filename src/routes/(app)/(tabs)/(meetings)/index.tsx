export { MeetingsScreen as default } from '@/meetings/list/MeetingsScreen'
