import { clampView, cropRect, startView, zoomRange, zoomTo } from './cropGeometry'

const WIDE = { width: 2000, height: 1000 }

test.each([
  ['a wide image', WIDE, 8],
  ['a square one', { width: 1000, height: 1000 }, 4],
  ['one that is barely large enough', { width: 100, height: 100 }, 1.5625],
  ['a tiny one', { width: 64, height: 64 }, 1],
  ['a very wide one', { width: 2000, height: 500 }, 16],
])('%s can be zoomed so far', (_case, size, max) => {
  expect(zoomRange(size)).toEqual({ min: 1, max })
})

test('a logo starts whole and a photo fills the frame', () => {
  const size = { width: 4032, height: 3024 }
  expect(cropRect(size, 300, startView(size, 'logo'))).toEqual({ originX: 0, originY: 0, ...size })
  expect(cropRect(size, 300, startView(size, 'photo'))).toEqual({
    originX: 504,
    originY: 0,
    width: 3024,
    height: 3024,
  })
})

test.each([
  ['in the middle', { zoom: 2, x: 0, y: 0 }, { originX: 500, originY: 0, width: 1000 }],
  ['moved right to the edge', { zoom: 2, x: 150, y: 0 }, { originX: 0, originY: 0, width: 1000 }],
  ['dragged past both edges', { zoom: 2, x: -900, y: 70 }, { originX: 1000, originY: 0 }],
  ['zoomed in too far', { zoom: 99, x: 0, y: 0 }, { originX: 875, originY: 375, width: 250 }],
  ['of no sense at all', { zoom: NaN, x: Infinity, y: NaN }, { originX: 0, width: 2000 }],
])('a view %s keeps the part in the frame', (_case, view, part) => {
  expect(cropRect(WIDE, 300, view)).toMatchObject(part)
})

test('zooming keeps what is in the middle of the frame, until an edge would show', () => {
  const closer = zoomTo(WIDE, 300, { zoom: 2, x: 60, y: 0 }, 4)
  expect(closer).toEqual({ zoom: 4, x: 120, y: 0 })
  expect(zoomTo(WIDE, 300, { zoom: 4, x: 450, y: 150 }, 2)).toEqual({ zoom: 2, x: 150, y: 0 })
  expect(clampView(WIDE, 300, { zoom: 1, x: -20, y: -20 })).toEqual({ zoom: 1, x: 0, y: 0 })
})
