export { MeetingsScreen as default } from '@/meetings/MeetingsScreen'
