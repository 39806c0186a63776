import { useLocalSearchParams } from 'expo-router'

/** What a page's address names. It may name a thing twice; the first counts. */
export function useAddressParts(): Readonly<Record<string, string | undefined>> {
  const parts = Object.entries(useLocalSearchParams())
  return Object.fromEntries(parts.map(([name, value]) => [name, [value].flat()[0]]))
}
