/** @jest-environment jsdom */
import { keepShellState, readShellState } from './keptShellState.web'

const defaults = { navExpanded: false, listCollapsed: null }

test.each([true, false, null])(
  'a browser window remembers its panes (list hidden: %p)',
  (hidden) => {
    keepShellState({ navExpanded: true, listCollapsed: hidden })
    expect(readShellState(defaults)).toEqual({ navExpanded: true, listCollapsed: hidden })
  },
)
