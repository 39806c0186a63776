export { TodayStackLayout as default } from '@/shell/tabs/stackLayouts'
