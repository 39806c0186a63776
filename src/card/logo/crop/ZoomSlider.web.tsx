import { useSyncExternalStore } from 'react'

import { hitSize, radius } from '@/ui/theme/tokens'

import type { ZoomSliderProps } from './ZoomSlider.types'

const STEPS = 50
const slider = {
  width: '100%',
  height: hitSize,
  margin: 0,
  borderRadius: radius.md,
  cursor: 'pointer',
}

/** A mouse cannot pinch. */
export function ZoomSlider({ control, label, color }: ZoomSliderProps) {
  const { min, max } = control.range
  const zoom = useSyncExternalStore(control.subscribe, control.zoom)
  if (max === min) return null
  return (
    <input
      type="range"
      aria-label={label}
      aria-valuetext={`${Math.round(zoom * 100)}%`}
      min={min}
      max={max}
      // Finer than any step, so that the thumb also stands right after a reset.
      step="any"
      value={zoom}
      onChange={(event) => control.zoomTo(event.currentTarget.valueAsNumber)}
      onKeyDown={(event) => {
        const direction = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 }[event.key]
        if (!direction) return
        event.preventDefault()
        control.zoomTo(zoom + (direction * (max - min)) / STEPS)
      }}
      style={{ ...slider, accentColor: color }}
    />
  )
}
