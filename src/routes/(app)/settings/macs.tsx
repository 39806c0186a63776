export { MacsScreen as default } from '@/mac/MacsScreen'
