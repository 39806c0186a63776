export { CardScreen as default } from '@/card/page/CardScreen'
