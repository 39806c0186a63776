import type { Person } from '@/foundations/api/meetingRecords'

import { foldForSearch } from './foldForSearch'

type Searched = Pick<Person, 'displayName' | 'company' | 'email' | 'phone'>

const PHONE_SHAPE = /^[+\d\s\-.()]*$/
const FEWEST_DIGITS = 3
const digitsOf = (text: string) => text.replace(/\D/g, '')

/** Whether a person is found by a text: in their name, company, e-mail address or phone number. */
export function matchesSearch(person: Searched, text: string): boolean {
  const wanted = text.trim()
  const { displayName, company, email, phone } = person
  const folded = foldForSearch(wanted)
  if ([displayName, company, email, phone].some((it) => it && foldForSearch(it).includes(folded)))
    return true
  // However a number is written, its digits are the same.
  const digits = PHONE_SHAPE.test(wanted) ? digitsOf(wanted) : ''
  return digits.length >= FEWEST_DIGITS && digitsOf(phone ?? '').includes(digits)
}
