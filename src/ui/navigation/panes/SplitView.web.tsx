import { useNavigation, useRouter } from 'expo-router'
import { Header } from 'expo-router/react-navigation'
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { StyleSheet, useWindowDimensions, View } from 'react-native'

import { HeaderIconButton } from '../../controls/HeaderIconButton'
import { navWidthFor, TOP_BAR_COMPACT, TOP_BAR_TOUCH } from '../../layout/contentColumn'
import { useShellState } from '../../layout/shellState'
import { ContentContainerWidth } from '../../layout/useContentColumn'
import { AppText } from '../../text/AppText'
import { useControlMetrics } from '../../theme/controlMetrics'
import { spacing } from '../../theme/tokens'
import { useTheme } from '../../theme/useTheme'
import { ContentHeader } from '../header/ContentHeader'
import { type HeaderRenderer, ListHeaderSlot } from '../header/ListHeaderRight'
import { useStackOptions } from '../header/stackOptions'
import type { RecordReference } from '../records'
import { focusList, moveFocusToPane, useEscapeClosesPane } from './listFocus.web'
import { PaneContext, PaneSideContext, toggleListCollapsed } from './splitPane'
import {
  routesAfterDelete,
  routesAfterPick,
  SPLIT_DIVIDER,
  SPLIT_LIST_WIDTH,
  splitLayoutFor,
} from './splitRules'
import type { SplitViewProps } from './SplitView.types'
import { useStackInPane } from './stackInPane'

/**
 * A list and the record opened from it: side by side in wide windows, else one after the other. Both keep
 * their places in the tree at every width, so that resizing the window takes away nothing begun in them.
 */
export function SplitView({
  group,
  home,
  listRoute,
  title,
  list,
  listHeaderShown,
  listWidth = SPLIT_LIST_WIDTH,
  children,
}: SplitViewProps) {
  const router = useRouter()
  const { width } = useWindowDimensions()
  const { navExpanded, listCollapsed: chosen } = useShellState()
  const stack = useStackInPane(group)
  const opened = stack.record
  const layout = splitLayoutFor(
    width,
    'web',
    navWidthFor(navExpanded),
    chosen,
    listWidth,
    opened?.kind === 'recap',
  )
  const record = layout.split ? opened : null
  const collapsed = layout.split && layout.collapsed
  const auto = layout.split && layout.auto
  const isListAlone = !layout.split && stack.isKnown && !opened

  const listColumn = useRef<View>(null)
  const pane = useRef<View>(null)
  const listWantsFocus = useRef(false)
  const deleted = useRef<RecordReference[]>([])

  function dropDeleted() {
    const usable = deleted.current.length ? stack.usable() : null
    const next = usable && routesAfterDelete(usable, listRoute, deleted.current)
    if (usable && next) stack.rewrite(usable.key, next)
  }
  const pagesChanged = useEffectEvent(dropDeleted)
  useEffect(() => pagesChanged(), [stack.routesKey])

  useLayoutEffect(() => {
    if (collapsed) moveFocusToPane(listColumn.current, pane.current)
  }, [collapsed])
  useEffect(() => {
    if (collapsed || !listWantsFocus.current) return
    listWantsFocus.current = false
    focusList(listColumn.current)
  }, [collapsed])

  const close = () => router.dismissTo(home)
  useEscapeClosesPane({ pane, list: listColumn, record, close })

  function openFromList(picked: RecordReference): boolean {
    const usable = stack.usable()
    const next = usable && routesAfterPick(usable, listRoute, picked)
    if (!usable || next === 'push') return false
    if (!next) return true
    if (usable.routes.some(({ name }) => name === listRoute)) {
      stack.rewrite(usable.key, next)
      return true
    }
    // A stack entered at a record has no list beneath it yet. In two steps the browser's history gets
    // the list as a page of its own.
    stack.rewrite(usable.key, next.slice(0, -1))
    setTimeout(() => {
      const settled = stack.usable()
      if (settled) stack.rewrite(settled.key, [...settled.routes, ...next.slice(-1)])
    })
    return true
  }

  const value = {
    active: layout.split,
    ownsList: true,
    record,
    opened,
    close,
    closeDeleted: (gone: RecordReference) => {
      deleted.current.push(gone)
      dropDeleted()
    },
    openFromList,
    listCollapsed: collapsed,
    showList: () => {
      listWantsFocus.current = true
      toggleListCollapsed(false, auto)
    },
  }

  return (
    <PaneContext.Provider value={value}>
      <View style={styles.row}>
        <PaneSideContext.Provider value="list">
          <ListColumn
            ref={listColumn}
            width={layout.split ? listWidth : null}
            hidden={layout.split ? collapsed : !isListAlone}
            title={title}
            headerShown={listHeaderShown}
            onHide={record ? () => toggleListCollapsed(true, auto) : undefined}
          >
            {list}
          </ListColumn>
        </PaneSideContext.Provider>
        <View ref={pane} style={[styles.pane, isListAlone && styles.hidden]}>
          <PaneSideContext.Provider value={layout.split ? 'detail' : null}>
            <ContentContainerWidth.Provider value={layout.split ? layout.pane : null}>
              {children}
            </ContentContainerWidth.Provider>
          </PaneSideContext.Provider>
        </View>
      </View>
    </PaneContext.Provider>
  )
}

type ListColumnProps = {
  ref: React.Ref<View>
  /** Null where it has the window to itself. */
  width: number | null
  hidden: boolean
  title: string
  headerShown: boolean
  onHide?: () => void
  children: React.ReactNode
}

function ListColumn({ ref, width, hidden, title, headerShown, onHide, children }: ListColumnProps) {
  const { colors } = useTheme()
  const [renderRight, setRenderRight] = useState<HeaderRenderer | null>(null)
  const [slot] = useState(() => (render: HeaderRenderer | null) => setRenderRight(() => render))
  return (
    <View
      ref={ref}
      role="region"
      aria-label={title}
      style={[
        width === null
          ? styles.pane
          : { width: width + SPLIT_DIVIDER, borderRightWidth: SPLIT_DIVIDER },
        { borderRightColor: colors.line, backgroundColor: colors.canvas },
        // Hidden, not taken out: the list keeps how far it was scrolled.
        hidden && styles.hidden,
      ]}
    >
      {!headerShown ? null : width === null ? (
        <PageHeader title={title} renderRight={renderRight} />
      ) : (
        <ColumnHeader title={title} renderRight={renderRight} onHide={onHide} />
      )}
      <ListHeaderSlot.Provider value={slot}>
        <ContentContainerWidth.Provider value={width}>{children}</ContentContainerWidth.Provider>
      </ListHeaderSlot.Provider>
    </View>
  )
}

type ListHeaderProps = { title: string; renderRight: HeaderRenderer | null }

/** The same header as the pages that open on top of the list. */
function PageHeader({ title, renderRight }: ListHeaderProps) {
  const { wide, screenOptions } = useStackOptions([])
  const navigation = useNavigation()
  const options = { title, headerRight: renderRight ?? undefined }
  return wide ? (
    <ContentHeader kind="list" options={options} navigation={navigation} route={{ name: title }} />
  ) : (
    <Header {...screenOptions} {...options} />
  )
}

function ColumnHeader({ title, renderRight, onHide }: ListHeaderProps & { onHide?: () => void }) {
  const { compact } = useControlMetrics()
  return (
    <View style={[styles.header, { minHeight: compact ? TOP_BAR_COMPACT : TOP_BAR_TOUCH }]}>
      <AppText
        variant="heading"
        accessibilityRole="header"
        aria-level={1}
        numberOfLines={1}
        style={styles.title}
      >
        {title}
      </AppText>
      {renderRight?.()}
      {onHide ? (
        <HeaderIconButton
          icon="sidebar.left"
          fallback="⇤"
          accessibilityLabel="Hide the list"
          onPress={onHide}
        />
      ) : null}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row' },
  pane: { flex: 1, minWidth: 0 },
  hidden: { display: 'none' },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: spacing.lg,
    paddingRight: spacing.sm,
  },
  title: { flex: 1 },
})
