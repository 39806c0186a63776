import { failField, ok, type Result } from '../results'

const E164 = /^\+[1-9][0-9]{6,14}$/

export const E164Phone = {
  pattern: E164,

  /** The number as "+" and digits, from the ways in which people write an international number. */
  parse(raw: string, path = 'phone'): Result<string> {
    const text = raw.trim()
    if (text === '') return failField(path, 'must not be empty')
    if (/[^0-9+\s\-.()]/.test(text))
      return failField(
        path,
        'may contain only digits, spaces, dashes, dots, parentheses and a leading +',
      )
    if (text.lastIndexOf('+') > 0) return failField(path, 'may contain + only at the start')
    const digits = text.replace(/[^0-9]/g, '')
    const isInternational = text.startsWith('+') || digits.startsWith('00')
    if (!isInternational) return failField(path, 'must include the country code (+ or 00)')
    const number = `+${text.startsWith('+') ? digits : digits.slice(2)}`
    return E164.test(number)
      ? ok(number)
      : failField(path, 'must be an E.164 number: country code and 7 to 15 digits')
  },

  digits: (phone: string): string => phone.replace(/^\+/, ''),
}
