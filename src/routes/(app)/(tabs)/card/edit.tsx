export { CardEditScreen as default } from '@/shell/later/laterPages'
