export { MacsScreen as default } from '@/mac/links/MacsScreen'
