export { MeetingsStackLayout as default } from '@/shell/tabs/stackLayouts'
