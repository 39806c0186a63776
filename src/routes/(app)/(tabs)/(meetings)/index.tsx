import { MeetingsScreen } from '@/meetings/list/MeetingsScreen'
import { drawnWhenOpened } from '@/shell/tabs/drawnWhenOpened'

export default drawnWhenOpened(MeetingsScreen)
