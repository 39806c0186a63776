export { RecordScreenModal as default } from '@/shell/modalRoutes'
