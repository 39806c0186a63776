/** Reads contact cards as QR codes hold them, of version 2.1 as well as the later ones. */

/** The values of each property, in the order of the card's lines. */
export type VCard = ReadonlyMap<string, readonly string[]>

export const isVCard = (text: string): boolean => /^BEGIN:VCARD\s*?(?:[\r\n]|$)/i.test(text)

export function readVCard(text: string): VCard {
  const properties = new Map<string, string[]>()
  for (const { parameters, value } of linesOf(text)) {
    // "item1.EMAIL;TYPE=WORK" is the property EMAIL.
    const name = parameters.split(';')[0]!.split('.').at(-1)!.toUpperCase()
    if (!name) continue
    const raw = isQuotedPrintable(parameters) ? fromQuotedPrintable(value) : value
    properties.set(name, [...(properties.get(name) ?? []), raw])
  }
  return properties
}

type Line = { parameters: string; value: string }

function linesOf(text: string): Line[] {
  const written = text.replace(/\r\n?/g, '\n').split('\n')
  const lines: string[] = []
  for (const next of written) {
    const last = lines.at(-1)
    if (last?.endsWith('=') && isQuotedPrintable(last.split(':')[0]!)) {
      lines[lines.length - 1] = last.slice(0, -1) + next
    } else if (last !== undefined && /^[ \t]/.test(next)) {
      lines[lines.length - 1] = last + next.slice(1)
    } else {
      lines.push(next)
    }
  }
  return lines.flatMap((line) => {
    const colon = line.indexOf(':')
    return colon < 0 ? [] : [{ parameters: line.slice(0, colon), value: line.slice(colon + 1) }]
  })
}

// Version 2.1 may leave out "ENCODING=".
const isQuotedPrintable = (parameters: string): boolean =>
  /;(?:ENCODING=)?QUOTED-PRINTABLE(?:;|$)/i.test(parameters)

/** The value as a later version would write it, so that one way of reading serves for all. */
function fromQuotedPrintable(value: string): string {
  const escaped = value
    .replace(/=0D=0A|=0D|=0A/gi, '\\n')
    .replace(/=3B/gi, '\\;')
    .replace(/=5C/gi, '\\\\')
  const bytes = escaped.replaceAll('%', '%25').replace(/=([0-9a-f]{2})/gi, '%$1')
  try {
    return decodeURIComponent(bytes)
  } catch {
    // Not UTF-8; old phones wrote Latin-1, whose codes are those of the characters.
    return bytes.replace(/%([0-9a-f]{2})/gi, (_, hex: string) =>
      String.fromCharCode(parseInt(hex, 16)),
    )
  }
}

export const unescaped = (value: string): string =>
  value
    .replace(/\\([nN,;\\])/g, (_, escaped: string) => (/n/i.test(escaped) ? '\n' : escaped))
    .trim()

/** The parts of a structured value, such as a name. */
export const partsOf = (value: string): string[] =>
  [...value.matchAll(/((?:\\[\s\S]|[^;\\])*\\?)(?:;|$)/g)].map(([, part]) => unescaped(part ?? ''))
