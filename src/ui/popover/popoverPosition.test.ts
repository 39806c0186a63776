import { popoverPosition } from './popoverPosition'

test.each([
  ['under its control', [800, 600], [100, 130, 700, 760], { top: 136, right: 40 }],
  ['above it near the bottom', [800, 600], [500, 530, 20, 80], { bottom: 106, left: 20 }],
  ['pulled up without room', [800, 400], [200, 230, 376, 424], { top: 148, left: 376 }],
  ['off the left edge', [320, 400], [200, 230, 5, 40], { top: 148, left: 12 }],
  ['off the right edge', [320, 600], [100, 130, 280, 310], { top: 136, right: 12 }],
])('a popover stands %s', (_where, [width, height], [top, bottom, left, right], expected) => {
  const anchor = { top, bottom, left, right } as Parameters<typeof popoverPosition>[0]
  const placement = popoverPosition(anchor, { width: width!, height: height! }, 240)
  expect(placement).toEqual({ position: 'absolute', width: 248, ...expected })
})
