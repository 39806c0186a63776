export { LinkScreen as default } from '@/mac/LinkScreen'
