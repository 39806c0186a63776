export { PersonPage as default } from '@/shell/recordPages'
