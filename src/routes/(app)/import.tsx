export { ImportScreenModal as default } from '@/shell/modalRoutes'
