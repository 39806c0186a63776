export { PersonPage as default } from '@/shell/later/laterPages'
