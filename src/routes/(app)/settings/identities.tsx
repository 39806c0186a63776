export { IdentitiesScreen as default } from '@/card/IdentitiesScreen'
