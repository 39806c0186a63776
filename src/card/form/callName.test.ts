import { suggestCallName, withinLength } from './callName'
import { CALL_NAME_WORDS } from './callNameWords'

test.each([
  ['   ', ''],
  ['Madonna', 'Madonna'],
  ['x'.repeat(50), 'x'.repeat(40)],
  // Nicknames
  ['Tan Wei Ming (Kelvin)', 'Kelvin'],
  ['Robert “Bo.” Ewing', 'Bo.'],
  ['Anna (the boss) Lopez', 'Anna'],
  ['Anna Lopez (PhD)', 'Anna'],
  ['Anna Lopez (CEO)', 'Anna'],
  ['ANNA LOPEZ (ANN)', 'ANN'],
  // What stands after the name
  ['Anna Lopez - Head of Sales', 'Anna'],
  ['Anna Lopez @ Acme Ltd', 'Anna'],
  // Companies
  ['Lopez & Sons', 'Lopez & Sons'],
  ['Acme (M) Sdn Bhd', 'M'],
  ['Acme Sdn. Bhd.', 'Acme Sdn. Bhd.'],
  // Titles
  ['Dr Anna Lopez', 'Anna'],
  ['Dr. Lopez', 'Lopez'],
  ["Dato' Sri Azman Hashim", 'Azman'],
  ['Dato’ Sri Azman Hashim', 'Azman'],
  ['Dato’ Sri', 'Sri'],
  // Fathers' names and leading given names
  ['Amir bin Hassan', 'Amir'],
  ['Muhammad Amir bin Hassan', 'Amir'],
  ['Nur Aisyah', 'Aisyah'],
  ['Ravi s/o Kumar', 'Ravi'],
  // Family name first
  ['Tan Wei Ming', 'Wei Ming'],
  ['Tan Wei Ming Kelvin', 'Kelvin'],
  ['Dr Tan Wei Ming', 'Wei Ming'],
  ['Tan, Kelvin', 'Kelvin'],
  ['Lopez, Anna', 'Lopez'],
  // Credentials
  ['Tan Wei Ming Ph.D. MBA PMP', 'Wei Ming'],
  ['TAN WEI MING PMP', 'PMP'],
  ['Anna Lopez, MBA', 'Anna'],
  ['🎉 !!', '🎉 !!'],
])('%j is called %j', (fullName, callName) => {
  expect(suggestCallName(fullName)).toBe(callName)
})

test('a name is never cut through a character', () => {
  expect(withinLength('ab 🎉', 4)).toBe('ab')
})

test('the word lists are whole', () => {
  expect(Object.values(CALL_NAME_WORDS).map((set) => set.size)).toEqual([17, 8, 13, 80, 17, 14])
})
