export { SignUpScreen as default } from '@/auth/signIn/SignUpScreen'
