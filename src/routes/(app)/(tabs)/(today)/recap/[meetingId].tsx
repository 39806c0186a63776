export { RecapScreen as default } from '@/meetings/RecapScreen'
