import { useState } from 'react'
import { makeMutable, type SharedValue, withTiming } from 'react-native-reanimated'

import { createStore } from '@/foundations/createStore'
import type { ImageSize } from '@/platform/pictures/imageEditor.types'

import type { LogoNoun } from '../logoNoun'
import { clampView, cropRect, type CropView, startView, zoomRange, zoomTo } from './cropGeometry'

/** What the layers read directly, so that a drag moves them without drawing the screen again. */
export type MovingView = {
  zoom: SharedValue<number>
  x: SharedValue<number>
  y: SharedValue<number>
}

// Offsets are kept in frames, not in points: the same part stays chosen when the window changes.
const FRAME = 1

export type CropControl = ReturnType<typeof createCropControl>

function createCropControl(image: ImageSize, noun: LogoNoun) {
  const range = zoomRange(image)
  const start = startView(image, noun)
  const view = createStore<CropView>(start)
  const moving: MovingView = {
    zoom: makeMutable(start.zoom),
    x: makeMutable(start.x),
    y: makeMutable(start.y),
  }

  function apply(next: CropView, animated = false) {
    const allowed = clampView(image, FRAME, next)
    view.set(allowed)
    for (const key of ['zoom', 'x', 'y'] as const) {
      moving[key].set(animated ? withTiming(allowed[key]) : allowed[key])
    }
  }

  return {
    range,
    moving,
    subscribe: view.subscribe,
    zoom: () => view.get().zoom,
    /** In frames. */
    moveBy(dx: number, dy: number) {
      const { zoom, x, y } = view.get()
      apply({ zoom, x: x + dx, y: y + dy })
    },
    zoomTo: (zoom: number, animated = false) =>
      apply(zoomTo(image, FRAME, view.get(), zoom), animated),
    reset: () => apply(start, true),
    chosenPart: () => cropRect(image, FRAME, view.get()),
  }
}

/** The view of one crop request, from its start to the chosen part. */
export function useCropView(image: ImageSize, noun: LogoNoun): CropControl {
  const [control] = useState(() => createCropControl(image, noun))
  return control
}
