export type ImageSize = { width: number; height: number }
/** A part of an image, in its pixels. */
export type ImagePart = ImageSize & { originX: number; originY: number }
/** A resize names one side; the other keeps its share. */
export type ImageOperation =
  | { crop: ImagePart }
  | { resize: { width: number; height?: never } | { height: number; width?: never } }

/**
 * Works on pictures as people see them: a photo that says it is to be turned is turned first, so sizes
 * and parts always belong to the upright picture. What can't be read as a picture rejects.
 */
export type ImageEditor = {
  measure(address: string): Promise<ImageSize>
  /** Writes the outcome as a new PNG file and gives its address. That file is the caller's to remove. */
  savePng(address: string, operations: readonly ImageOperation[]): Promise<string>
}
