import type { ReactNode } from 'react'
import { useRef, useState } from 'react'
import {
  Platform,
  ScrollView,
  type ScrollViewProps,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native'
import { type Edge, SafeAreaView } from 'react-native-safe-area-context'

import type { ColumnKind } from '../layout/contentColumn'
import { useContentColumn } from '../layout/useContentColumn'
import { spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { ScreenScrollContext, type ScrollEvents, createScrollEvents } from './screenScroll'
import { usePullToRefresh } from './usePullToRefresh'

export {
  type ScrollPosition,
  useScreenScroll,
  useScreenScrollPosition,
  useScreenUserScroll,
} from './screenScroll'

export type ScreenProps = {
  children?: ReactNode
  /** False gives a plain block without scrolling. */
  scroll?: boolean
  edges?: readonly Edge[]
  refreshing?: boolean
  onRefresh?: () => void
  contentStyle?: StyleProp<ViewStyle>
  columnKind?: ColumnKind
  /** Stays put below the scrolling part. */
  footer?: ReactNode
  /** Tells position listeners of every scroll. */
  scrollEvents?: boolean
  /** Above the pinned block; shown only when `sticky` is given. */
  head?: ReactNode
  /** Stays at the top once the content has scrolled up to it; null keeps its place empty. */
  sticky?: ReactNode
  maxWidth?: number
}

const BOTTOM: readonly Edge[] = ['bottom']

export function Screen({ scroll = true, ...screen }: ScreenProps) {
  return scroll ? <ScrollingScreen {...screen} /> : <PlainScreen {...screen} />
}

function PlainScreen({ children, edges = BOTTOM, ...screen }: ScreenProps) {
  const { colors } = useTheme()
  const content = useContentStyle(screen)
  return (
    <SafeAreaView edges={edges} style={[styles.fill, { backgroundColor: colors.canvas }]}>
      <View style={[styles.fill, content]}>{children}</View>
    </SafeAreaView>
  )
}

function ScrollingScreen({ edges = BOTTOM, footer, scrollEvents = false, ...screen }: ScreenProps) {
  const { colors } = useTheme()
  const content = useContentStyle(screen)
  const handle = useRef<ScrollView>(null)
  const [events] = useState(createScrollEvents)
  const { children, head, sticky, refreshing = false, onRefresh } = screen
  const pullToRefresh = usePullToRefresh(refreshing, onRefresh)
  const isGrouped = sticky !== undefined
  const isPinned = isGrouped && sticky !== null
  return (
    <ScreenScrollContext value={{ handle, events }}>
      <SafeAreaView edges={edges} style={[styles.fill, { backgroundColor: colors.canvas }]}>
        <ScrollView
          ref={handle}
          style={styles.fill}
          contentContainerStyle={content}
          keyboardShouldPersistTaps="handled"
          contentInsetAdjustmentBehavior="automatic"
          {...events.handProps}
          {...(scrollEvents && positionProps(events.moved))}
          refreshControl={pullToRefresh}
          // In a browser the page pins it: there, these indices give every child a new key as they come
          // and go, and whatever was typed is gone.
          stickyHeaderIndices={isPinned && Platform.OS !== 'web' ? [1] : undefined}
        >
          {isGrouped ? <Group gap={content.gap}>{head}</Group> : null}
          {isGrouped ? (
            <View
              style={isPinned ? [styles.pinned, { backgroundColor: colors.canvas }] : styles.none}
            >
              {sticky}
            </View>
          ) : null}
          {isGrouped ? <Group gap={content.gap}>{children}</Group> : children}
        </ScrollView>
        {footer}
      </SafeAreaView>
    </ScreenScrollContext>
  )
}

/** An empty group leaves the layout, so that no gap shows where it would stand. */
function Group({ gap, children }: { gap: ViewStyle['gap']; children: ReactNode }) {
  const isEmpty = children === null || children === undefined || children === false
  return <View style={isEmpty ? styles.none : { gap }}>{children}</View>
}

const positionProps = (
  moved: ScrollEvents['moved'],
): Pick<ScrollViewProps, 'onScroll' | 'scrollEventThrottle'> => ({
  scrollEventThrottle: 16,
  onScroll: ({ nativeEvent: { contentOffset, layoutMeasurement, contentSize } }) =>
    moved({
      y: contentOffset.y,
      viewportHeight: layoutMeasurement.height,
      contentHeight: contentSize.height,
    }),
})

function useContentStyle({ columnKind = 'form', maxWidth, contentStyle }: ScreenProps): ViewStyle {
  const column = useContentColumn(columnKind)
  const webColumn: ViewStyle | null =
    Platform.OS === 'web'
      ? {
          width: '100%',
          alignSelf: 'center',
          maxWidth: column.wide ? (maxWidth ?? column.maximum + 2 * spacing.lg) : 720,
        }
      : null
  return StyleSheet.flatten([styles.content, webColumn, contentStyle])
}

const styles = StyleSheet.create({
  fill: { flex: 1, minWidth: 0 },
  content: { padding: spacing.lg, gap: spacing.md },
  none: { display: 'none' },
  // Pulled out over the side padding, so that content scrolling under it stays hidden to the edges.
  pinned: {
    marginHorizontal: -spacing.lg,
    paddingHorizontal: spacing.lg,
    zIndex: 2,
    ...(Platform.OS === 'web' && { position: 'sticky' as 'relative', top: 0 }),
  },
})
