import { Fragment, useState, useSyncExternalStore } from 'react'
import { ScrollView, StyleSheet, View } from 'react-native'

import { PressArea } from '../controls/PressArea'
import type { Anchor } from '../popover/anchor'
import { POPOVER_WIDTH, Popover, popoverPosition, usePopoverAnchored } from '../popover/Popover'
import {
  type ActionMenuRequest,
  type MenuAction,
  actionMenuSnapshot,
  dismissActionMenu,
  subscribeActionMenu,
} from '../stores/actionMenu'
import { AppText } from '../text/AppText'
import { Icon } from '../text/Icon'
import { hitSize, radius, rowHeights, spacing } from '../theme/tokens'
import { useTheme } from '../theme/useTheme'
import { onceLayerIsGone, useLayer } from './leavingLayer'

/** Shows the menu that any code asks for with `showActionMenu`. */
export function ActionMenuHost() {
  const menu = useSyncExternalStore(subscribeActionMenu, actionMenuSnapshot, actionMenuSnapshot)
  const { request, visible, onGone } = useLayer(menu)
  return request ? <ActionMenu menu={request} visible={visible} onGone={onGone} /> : null
}

export const menuPosition = (
  anchor: Anchor,
  window: { width: number; height: number },
  menuHeight: number,
) => popoverPosition(anchor, window, menuHeight, POPOVER_WIDTH)

export function ActionMenu({
  menu,
  visible,
  onGone,
}: {
  menu: ActionMenuRequest
  visible?: boolean
  onGone?: () => void
}) {
  const anchored = usePopoverAnchored(menu.anchor)
  return (
    <Popover
      anchor={menu.anchor}
      estimatedHeight={estimatedHeight(menu)}
      accessibilityLabel={menu.title ?? 'Actions'}
      onClose={dismissActionMenu}
      visible={visible}
      onGone={onGone}
      footer={<CancelButton />}
    >
      <Rows menu={menu} tall={!anchored} />
    </Popover>
  )
}

function estimatedHeight({ actions, title, message }: ActionMenuRequest): number {
  return (
    2 * spacing.sm +
    actions.length * SHORT_ROW +
    (title ? 30 : 0) +
    (message ? 40 : 0) +
    (actions.some((action) => action.destructive) ? 9 : 0)
  )
}

function CancelButton() {
  const { colors } = useTheme()
  return (
    <PressArea
      accessibilityRole="button"
      accessibilityLabel="Cancel"
      onPress={dismissActionMenu}
      style={({ pressed }) => [
        styles.cancel,
        { backgroundColor: colors.panel, opacity: pressed ? 0.6 : 1 },
      ]}
    >
      <AppText variant="bodyStrong">Cancel</AppText>
    </PressArea>
  )
}

export function Rows({ menu, tall }: { menu: ActionMenuRequest; tall: boolean }) {
  const { colors } = useTheme()
  const { actions, title, message } = menu
  const firstDestructive = actions.findIndex((action) => action.destructive)
  return (
    <>
      {title || message ? (
        <View style={[styles.heading, tall && styles.tallHeading]}>
          {title ? (
            <AppText variant="label" accessibilityRole="header" numberOfLines={3}>
              {title}
            </AppText>
          ) : null}
          {message ? (
            <AppText variant="small" tone="muted">
              {message}
            </AppText>
          ) : null}
        </View>
      ) : null}
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.list}>
        {actions.map((action, index) => (
          <Fragment key={`${index} ${action.label}`}>
            {index > 0 && index === firstDestructive ? (
              <View style={[styles.divider, { backgroundColor: colors.line }]} />
            ) : null}
            <Row action={action} tall={tall} />
          </Fragment>
        ))}
      </ScrollView>
    </>
  )
}

export function Row({ action, tall }: { action: MenuAction; tall: boolean }) {
  const { colors } = useTheme()
  const [focused, setFocused] = useState(false)
  const { label, icon, destructive = false } = action
  return (
    <PressArea
      flush
      accessibilityRole="button"
      accessibilityLabel={label}
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      onPress={() => {
        // Gone first: the action may open a menu, prompt or sheet of its own.
        dismissActionMenu()
        onceLayerIsGone(action.onPress)
      }}
      style={({ pressed, hovered }) => [
        styles.row,
        tall && styles.tallRow,
        (pressed || hovered || focused) && {
          backgroundColor: destructive ? colors.badSoft : colors.hover,
        },
      ]}
    >
      {icon ? (
        <Icon
          name={icon}
          size={tall ? 18 : 16}
          color={destructive ? colors.badText : colors.muted}
          fallback=""
        />
      ) : null}
      <AppText
        variant={tall ? 'body' : 'small'}
        tone={destructive ? 'badText' : 'ink'}
        numberOfLines={2}
        style={styles.label}
      >
        {label}
      </AppText>
    </PressArea>
  )
}

const SHORT_ROW = rowHeights.pointer + 4
const TALL_ROW = hitSize + 4

const styles = StyleSheet.create({
  heading: { gap: 2, paddingHorizontal: spacing.sm, paddingVertical: 6 },
  tallHeading: { paddingHorizontal: spacing.md, paddingVertical: spacing.sm },
  list: { flexGrow: 0, flexShrink: 1 },
  divider: { height: 1, marginVertical: spacing.xs, marginHorizontal: spacing.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: SHORT_ROW,
    gap: spacing.sm,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    borderRadius: radius.md,
  },
  tallRow: { minHeight: TALL_ROW, gap: spacing.md, paddingHorizontal: spacing.md },
  label: { flex: 1, minWidth: 0 },
  cancel: {
    minHeight: TALL_ROW,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.lg,
  },
})
