export { CardEditScreen as default } from '@/card/CardEditScreen'
