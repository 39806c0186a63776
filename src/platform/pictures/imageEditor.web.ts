import type { ImageEditor, ImagePart, ImageSize } from './imageEditor.types'

// The phone's module runs here too, but encodes the whole photo at each use and never lets go of it.

async function load(address: string): Promise<HTMLImageElement> {
  const image = new Image()
  image.src = address
  try {
    await image.decode()
  } catch (cause) {
    throw new Error('The browser cannot read this image', { cause })
  }
  return image
}

function draw(
  picture: HTMLImageElement | HTMLCanvasElement,
  part: ImagePart,
  size: ImageSize = part,
): HTMLCanvasElement {
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(size.width))
  canvas.height = Math.max(1, Math.round(size.height))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('The browser has no canvas to draw on')
  context.imageSmoothingQuality = 'high'
  const { originX, originY, width, height } = part
  context.drawImage(picture, originX, originY, width, height, 0, 0, canvas.width, canvas.height)
  return canvas
}

const whole = ({ width, height }: ImageSize): ImagePart => ({
  originX: 0,
  originY: 0,
  width,
  height,
})

export const imageEditor: ImageEditor = {
  async measure(address) {
    const { naturalWidth: width, naturalHeight: height } = await load(address)
    return { width, height }
  },

  async savePng(address, operations) {
    const image = await load(address)
    let canvas = draw(image, whole({ width: image.naturalWidth, height: image.naturalHeight }))
    for (const operation of operations) {
      if ('crop' in operation) {
        canvas = draw(canvas, operation.crop)
        continue
      }
      const { width, height } = operation.resize
      const scale = width === undefined ? height / canvas.height : width / canvas.width
      canvas = draw(canvas, whole(canvas), {
        width: canvas.width * scale,
        height: canvas.height * scale,
      })
    }
    const png = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'))
    if (!png) throw new Error('The browser could not save this image')
    return URL.createObjectURL(png)
  },
}
