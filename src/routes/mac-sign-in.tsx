export { MacSignInScreen as default } from '@/mac/MacSignInScreen'
