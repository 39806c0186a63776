export { CardStackLayout as default } from '@/card/CardStackLayout'

export const unstable_settings = { initialRouteName: 'index' }
