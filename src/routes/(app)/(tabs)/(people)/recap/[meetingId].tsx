export { RecapPage as default } from '@/shell/recordPages'
