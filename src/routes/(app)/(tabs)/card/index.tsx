export { CardScreen as default } from '@/card/CardScreen'
