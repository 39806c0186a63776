import { parseScan } from './parseScan'

const ORIGIN = 'https://orvo.example'
const scan = (code: string) => parseScan(code, { orvoOrigin: ORIGIN })
const card = (...lines: string[]) => ['BEGIN:VCARD', ...lines, 'END:VCARD'].join('\r\n')
const note = (text: string) => ({ kind: 'text', prefill: { notes: `Scanned: ${text}` } })

test.each([
  [
    'a name in parts, a company in parts and links with a scheme',
    card(
      'FN: ',
      'N:Doe;Jane;Q;Dr.;Jr.',
      'ORG:Acme\\, Inc;Sales',
      'TITLE:Buyer',
      'item1.EMAIL;TYPE=WORK:MAILTO:jane@example.com',
      'TEL;VALUE=uri:tel:+60123456789',
    ),
    {
      displayName: 'Dr. Jane Q Doe Jr.',
      company: 'Acme, Inc Sales',
      role: 'Buyer',
      email: 'jane@example.com',
      phone: '+60123456789',
    },
  ],
  [
    'a folded line, and of several links the LinkedIn profile apart',
    card(
      'FN:Jane',
      '  Doe',
      'URL:www.linkedin.com/in/jane-doe?x=1',
      'URL:https://acme.example/a\\;b',
      'URL:linkedin.com/in/other',
    ),
    {
      displayName: 'Jane Doe',
      linkedinUrl: 'https://www.linkedin.com/in/jane-doe?x=1',
      notes: 'Website: https://acme.example/a;b',
    },
  ],
  [
    'version 2.1, with coded letters over two lines',
    card(
      'VERSION:2.1',
      'N;CHARSET=UTF-8;ENCODING=QUOTED-PRINTABLE:M=C3=BCller;J=C3=B6=',
      'rg',
      'ORG;QUOTED-PRINTABLE:100%=3B M=FCnchen',
    ),
    { displayName: 'Jörg Müller', company: '100%; München' },
  ],
  ['nothing', 'begin:vcard', {}],
])('a contact card with %s', (_what, code, prefill) => {
  expect(scan(code)).toEqual({ kind: 'vcard', prefill })
})

test.each([
  ['https://orvo.example/c/Nadia-R/', { kind: 'orvo', needsLookup: { handle: 'nadia-r' } }],
  ['http://orvo.example/c/nadia', note('http://orvo.example/c/nadia')],
  ['https://orvo.example/c/na--dia', note('https://orvo.example/c/na--dia')],
  [
    'LinkedIn.com/in/jane-doe-4a1b2c3d',
    {
      kind: 'linkedin',
      prefill: {
        displayName: 'Jane Doe',
        linkedinUrl: 'https://www.linkedin.com/in/jane-doe-4a1b2c3d',
      },
    },
  ],
  [
    'https://de.linkedin.com/in/j%C3%B6rg-2-%C3%A4rger/',
    { prefill: { displayName: 'Jörg 2 Ärger' } },
  ],
  ['https://www.linkedin.com/in/100%25-jane-%E4', { prefill: { displayName: '100%25 Jane %e4' } }],
  [
    'https://linkedin.com/in/12345',
    { kind: 'linkedin', prefill: { linkedinUrl: 'https://www.linkedin.com/in/12345' } },
  ],
  ['wa.me/60123456789', { kind: 'whatsapp', prefill: { phone: '+60123456789' } }],
  [
    'wa.me/qr/ABCDEF',
    { kind: 'whatsapp', prefill: { notes: 'WhatsApp: https://wa.me/qr/ABCDEF' } },
  ],
  ['https://wa.me/message/AB', note('https://wa.me/message/AB')],
  ['https://linkedin.com@evil.example/in/jane', note('https://linkedin.com@evil.example/in/jane')],
  ['https://linkedın.com/in/jane', note('https://linkedın.com/in/jane')],
  ['MECARD:N:Doe,Jane;TEL:+60123456789;;', note('MECARD:N:Doe,Jane;TEL:+60123456789;;')],
  ['x'.repeat(499), note('x'.repeat(499))],
  ['x'.repeat(500), { kind: 'refused', message: 'That code is not a contact.' }],
  ['  ', { kind: 'refused' }],
])('the code %s', (code, result) => {
  expect(scan(code)).toMatchObject(result)
})
