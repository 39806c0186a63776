export { RecapPage as default } from '@/shell/later/laterPages'
