import type { ImagePart, ImageSize } from '@/platform/pictures/imageEditor.types'

import type { LogoNoun } from '../logoNoun'

/**
 * How the image lies in the square frame. Zoom 1 shows it whole; x and y are how far its centre is from
 * the frame's, in points.
 */
export type CropView = { zoom: number; x: number; y: number }
export type CropRect = ImagePart

/** The frame always spans at least so many pixels of the image. */
export const MIN_CROP_PX = 64
/** How much closer than "just covers the frame" one can get. */
export const MAX_ZOOM_OVER_COVER = 4

const longEdge = ({ width, height }: ImageSize) => Math.max(width, height, 1)
const shortEdge = ({ width, height }: ImageSize) => Math.max(Math.min(width, height), 1)
// Adding zero turns a negative zero, which a limit of nothing gives, into a plain one.
const within = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max) + 0
const finiteOr = (value: number, otherwise: number) => (Number.isFinite(value) ? value : otherwise)

/** Points per pixel at which the whole image fits a square box. */
export const fitScale = (size: ImageSize, box: number): number => box / longEdge(size)

/** The zoom at which the image just covers the frame. */
export const coverZoom = (size: ImageSize): number => longEdge(size) / shortEdge(size)

export function zoomRange(size: ImageSize): { min: number; max: number } {
  const closest = Math.min(coverZoom(size) * MAX_ZOOM_OVER_COVER, longEdge(size) / MIN_CROP_PX)
  return { min: 1, max: Math.max(1, closest) }
}

/** A logo starts whole, a photo fills the frame. */
export const startView = (size: ImageSize, noun: LogoNoun): CropView => ({
  zoom: noun === 'photo' ? Math.min(coverZoom(size), zoomRange(size).max) : 1,
  x: 0,
  y: 0,
})

/** Keeps the frame covered along each side on which the image is larger, and centres the other. */
export function clampView(size: ImageSize, frame: number, view: CropView): CropView {
  const { min, max } = zoomRange(size)
  const zoom = within(finiteOr(view.zoom, 1), min, max)
  const scale = fitScale(size, frame) * zoom
  const along = (side: number, offset: number) => {
    const limit = Math.max(0, (side * scale - frame) / 2)
    return within(finiteOr(offset, 0), -limit, limit)
  }
  return { zoom, x: along(size.width, view.x), y: along(size.height, view.y) }
}

/** Zooms about the frame's centre. */
export function zoomTo(size: ImageSize, frame: number, view: CropView, zoom: number): CropView {
  const { min, max } = zoomRange(size)
  const next = within(zoom, min, max)
  const growth = next / (view.zoom || 1)
  return clampView(size, frame, { zoom: next, x: view.x * growth, y: view.y * growth })
}

/** The part of the image that lies in the frame. */
export function cropRect(size: ImageSize, frame: number, view: CropView): CropRect {
  const { zoom, x, y } = clampView(size, frame, view)
  const scale = fitScale(size, frame) * zoom
  const along = (side: number, offset: number) => {
    const drawn = side * scale
    const visible = Math.min(drawn, frame)
    const length = within(Math.round(visible / scale), 1, Math.max(1, side))
    const origin = Math.round(((drawn - visible) / 2 - offset) / scale)
    return { length, origin: within(origin, 0, Math.max(0, side - length)) }
  }
  const across = along(size.width, x)
  const down = along(size.height, y)
  return {
    originX: across.origin,
    originY: down.origin,
    width: across.length,
    height: down.length,
  }
}

export const isWholeImage = (size: ImageSize, part: CropRect): boolean =>
  part.originX === 0 &&
  part.originY === 0 &&
  part.width === size.width &&
  part.height === size.height
