import type { CropControl } from './useCropView'

export type ZoomSliderProps = { control: CropControl; label: string; color: string }
