export { CardEditScreen as default } from '@/card/edit/CardEditScreen'
