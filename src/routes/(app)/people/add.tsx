export { AddPersonScreenModal as default } from '@/shell/modalRoutes'
