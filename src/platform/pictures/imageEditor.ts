import { ImageManipulator, SaveFormat } from 'expo-image-manipulator'

import type { ImageEditor, ImageOperation } from './imageEditor.types'

/** Draws the picture, hands it to `then` and frees its memory at once: a photo takes some 50 MB. */
async function withPicture<Result>(
  address: string,
  operations: readonly ImageOperation[],
  then: (picture: Picture) => Result | Promise<Result>,
): Promise<Result> {
  const context = ImageManipulator.manipulate(address)
  try {
    for (const operation of operations) {
      if ('crop' in operation) context.crop(operation.crop)
      else context.resize(operation.resize)
    }
    const picture = await context.renderAsync()
    try {
      return await then(picture)
    } finally {
      picture.release()
    }
  } finally {
    context.release()
  }
}
type Picture = Awaited<ReturnType<ReturnType<typeof ImageManipulator.manipulate>['renderAsync']>>

export const imageEditor: ImageEditor = {
  measure: (address) => withPicture(address, [], ({ width, height }) => ({ width, height })),

  savePng: (address, operations) =>
    withPicture(address, operations, async (picture) => {
      const { uri } = await picture.saveAsync({ format: SaveFormat.PNG, compress: 1 })
      return uri
    }),
}
