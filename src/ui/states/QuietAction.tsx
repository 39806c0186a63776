import { Button, type ButtonProps } from '../controls/Button'
import { ActionSlot } from './Section'

type QuietActionProps = Pick<
  ButtonProps,
  'label' | 'accessibilityLabel' | 'loading' | 'disabled' | 'onPress'
>

/** The way on at the end of a section, such as "Show all" or "Try again". */
export const QuietAction = (action: QuietActionProps) => (
  <ActionSlot>
    <Button variant="quiet" size="small" block={false} {...action} />
  </ActionSlot>
)
