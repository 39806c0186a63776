export { LanguagesScreen as default } from '@/shell/later/laterPages'
