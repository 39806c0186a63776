export { AppLayout as default } from '@/shell/signed-in/AppLayout'

// A page or dialog opened by its address has the tabs beneath it.
export const unstable_settings = { initialRouteName: '(tabs)' }
