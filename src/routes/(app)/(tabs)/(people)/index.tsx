export { PeopleScreen as default } from '@/people/list/PeopleScreen'
