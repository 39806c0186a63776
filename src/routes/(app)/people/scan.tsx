export { ScanScreenModal as default } from '@/shell/modalRoutes'
