export { DebriefScreenModal as default } from '@/shell/modalRoutes'
