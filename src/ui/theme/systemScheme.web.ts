import { useSyncExternalStore } from 'react'
import { Appearance } from 'react-native'

import { createStore } from '@/foundations/createStore'

// Each text and icon asks for the scheme. With a listener for each of them, a browser searches all
// whenever one goes, and leaving a long page takes a second.
const scheme = createStore(Appearance.getColorScheme())
Appearance.addChangeListener(({ colorScheme }) => scheme.set(colorScheme))

export const useSystemScheme = () => useSyncExternalStore(scheme.subscribe, scheme.get, scheme.get)
