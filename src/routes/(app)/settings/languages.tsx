export { LanguagesScreen as default } from '@/settings/pages/LanguagesScreen'
