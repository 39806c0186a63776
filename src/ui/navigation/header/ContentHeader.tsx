import type { ReactNode } from 'react'
import { StyleSheet, View } from 'react-native'

import { HeaderIconButton } from '../../controls/HeaderIconButton'
import {
  type ColumnKind,
  TOP_BAR_COMPACT,
  TOP_BAR_TOUCH,
  railPageInset,
} from '../../layout/contentColumn'
import { useContentColumn } from '../../layout/useContentColumn'
import { AppText } from '../../text/AppText'
import { useControlMetrics } from '../../theme/controlMetrics'
import { spacing } from '../../theme/tokens'
import { useTheme } from '../../theme/useTheme'
import { useSplitPane } from '../panes/splitPane'

type HeaderPart = (props: { tintColor: string; canGoBack: boolean }) => ReactNode

export type ContentHeaderProps = {
  options: {
    title?: string
    headerLeft?: unknown
    headerRight?: unknown
    headerBackVisible?: boolean
  }
  navigation: { goBack: () => void }
  route: { name: string }
  /** The page underneath; the first page of a stack has none. */
  back?: { title?: string }
  kind?: ColumnKind
  /** The page below is a meeting or a person, which a wide window shows with a rail. */
  mayHaveRail?: boolean
}

/** The header of a stack in wide windows: its title lines up with the column below. */
export function ContentHeader({
  options,
  navigation,
  route,
  kind,
  mayHaveRail = false,
  ...header
}: ContentHeaderProps) {
  const { colors } = useTheme()
  const { compact } = useControlMetrics()
  const column = useContentColumn(kind)
  const inset = mayHaveRail ? railPageInset(column) : column.inset
  const pane = useSplitPane()

  const back = options.headerBackVisible === false ? undefined : header.back
  const isDetail = pane.side === 'detail'
  const isCloseable = isDetail && pane.record !== null
  const given = { tintColor: colors.orvo, canGoBack: Boolean(back) }
  const draw = (part: unknown) => (typeof part === 'function' ? (part as HeaderPart)(given) : null)

  return (
    <View
      style={[
        { backgroundColor: colors.canvas, paddingHorizontal: isDetail ? spacing.md : inset },
        isDetail && { borderBottomWidth: 1, borderBottomColor: colors.line },
      ]}
    >
      <View style={[styles.row, { minHeight: compact ? TOP_BAR_COMPACT : TOP_BAR_TOUCH }]}>
        {isDetail && pane.listCollapsed ? (
          <HeaderIconButton
            icon="sidebar.left"
            fallback="⇥"
            accessibilityLabel="Show the list"
            onPress={pane.showList}
          />
        ) : null}
        {isCloseable ? (
          <HeaderIconButton icon="xmark" accessibilityLabel="Close" onPress={pane.close} />
        ) : back ? (
          <HeaderIconButton
            icon="chevron.left"
            accessibilityLabel={back.title ? `${back.title}, back` : 'Go back'}
            onPress={() => navigation.goBack()}
          />
        ) : null}
        {draw(options.headerLeft)}
        <AppText
          accessibilityRole="header"
          aria-level={1}
          variant={isDetail ? 'smallStrong' : 'heading'}
          tone={isDetail ? 'muted' : 'ink'}
          numberOfLines={1}
          style={[styles.title, { marginLeft: isCloseable || back ? spacing.xs : 0 }]}
        >
          {options.title ?? route.name}
        </AppText>
        {draw(options.headerRight)}
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
  title: { flex: 1 },
})
