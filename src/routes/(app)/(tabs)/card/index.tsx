import { CardScreen } from '@/shell/later/laterPages'
import { drawnWhenOpened } from '@/shell/tabs/drawnWhenOpened'

export default drawnWhenOpened(CardScreen)
