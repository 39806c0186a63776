export { CallbackScreen as default } from '@/settings/CallbackScreen'
