import type { ZoomSliderProps } from './ZoomSlider.types'

/** Phones zoom by pinching. */
export const ZoomSlider = (_props: ZoomSliderProps) => null
