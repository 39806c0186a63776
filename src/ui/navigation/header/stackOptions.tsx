import { usePathname } from 'expo-router'
import { Platform } from 'react-native'

import type { ColumnKind } from '../../layout/contentColumn'
import { useContentColumn } from '../../layout/useContentColumn'
import { outlineGlyphs } from '../../text/glyphs'
import { useTheme } from '../../theme/useTheme'
import { recordOfRoute } from '../panes/splitRules'
import { isRecordingPath } from '../recordingPaths'
import { ContentHeader, type ContentHeaderProps } from './ContentHeader'

// The router's own arrow is a file that a browser fetches with the first page that has one. Without a
// connection that page would have none.
const BACK_ARROW = `data:image/svg+xml,${encodeURIComponent(
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="black" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round"><path d="${outlineGlyphs['chevron.left']}"/></svg>`,
)}`

/** A browser names the page that really lies beneath. */
export const phoneBackTitle = (headerBackTitle: string) =>
  Platform.OS === 'web' ? {} : { headerBackTitle }

/** What all pages of a tab's stack share: its header, and none while a recording page lies above. */
export function useStackOptions(listRoutes: readonly string[], listKind: ColumnKind = 'list') {
  const { colors } = useTheme()
  const { wide } = useContentColumn()
  // A browser draws these pages as dialogs over the tab, which keeps its header behind them.
  const isCovered = isRecordingPath(usePathname()) && Platform.OS !== 'web'
  return {
    wide,
    headerShown: !isCovered,
    screenOptions: {
      headerShown: !isCovered,
      headerTintColor: colors.orvo,
      headerTitleStyle: { color: colors.ink },
      headerStyle: { backgroundColor: colors.canvas },
      headerShadowVisible: false,
      ...(Platform.OS === 'web' && { headerBackImageSource: { uri: BACK_ARROW } }),
      ...(wide && {
        header: (header: ContentHeaderProps) => {
          const isList = listRoutes.includes(header.route.name)
          return (
            <ContentHeader
              {...header}
              back={isList ? undefined : header.back}
              kind={isList ? listKind : 'form'}
              mayHaveRail={recordOfRoute(header.route) !== null}
            />
          )
        },
      }),
    },
  }
}
