export { PeopleStackLayout as default } from '@/shell/tabs/stackLayouts'
