export { MeetingsStackLayout as default } from '@/shell/tabs/stackLayouts'

// A record opened by its address has the tab's list beneath it.
export const unstable_settings = { initialRouteName: 'meetings' }
