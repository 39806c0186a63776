export { CardScreen as default } from '@/shell/later/laterPages'
