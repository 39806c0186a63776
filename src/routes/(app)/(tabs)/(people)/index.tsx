import { PeopleScreen } from '@/people/list/PeopleScreen'
import { drawnWhenOpened } from '@/shell/tabs/drawnWhenOpened'

export default drawnWhenOpened(PeopleScreen)
