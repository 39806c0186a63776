export { MacsScreen as default } from '@/shell/later/laterPages'
