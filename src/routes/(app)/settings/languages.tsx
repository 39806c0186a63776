export { LanguagesScreen as default } from '@/settings/LanguagesScreen'
