import { useTheme } from '../theme/useTheme'
import { Icon } from './Icon'

/** Ends a line that folds something out. The control around it tells screen readers its state. */
export function FoldIcon({ isOpen, size }: { isOpen: boolean; size: number }) {
  const { colors } = useTheme()
  return <Icon name={isOpen ? 'chevron.up' : 'chevron.down'} size={size} color={colors.muted} />
}
