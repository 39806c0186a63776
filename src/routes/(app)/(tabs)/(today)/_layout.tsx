export { TodayStackLayout as default } from '@/shell/tabs/stackLayouts'

// All tabs begin at the address "/"; this makes it Today's.
export const unstable_settings = { initialRouteName: 'index' }
