import { Platform } from 'react-native'

import type { Identity } from '@/foundations/api/accountRecords'
import type { OrvoApi } from '@/foundations/api/orvoApi'
import { describeError } from '@/foundations/errors/errorTexts'
import { LOGO_UPLOAD_LIMITS } from '@/foundations/limits/limits'
import { imageEditor } from '@/platform/pictures/imageEditor'
import { files } from '@/platform/storage/files'

import { isWholeImage } from './crop/cropGeometry'
import { checkGifEdges, checkLogoSize, stillResize, unreadableImage } from './logoChecks'
import {
  beginLogoFlow,
  endLogoFlow,
  type LogoFlow,
  logoFlowCancelled,
  logoFlowTiming,
  requestLogoCrop,
} from './logoFlow'
import type { LogoNoun } from './logoNoun'
import { type LogoSource, pickLogoImage } from './pickLogoImage'

export type LogoChoice = { noun?: LogoNoun; website?: string | null }

/**
 * Lets the person choose an image and makes it the identity's logo. Gives nothing when they chose none
 * or left on the way.
 */
export async function pickAndUploadLogo(
  api: OrvoApi,
  identityId: string,
  source: LogoSource = 'photos',
  { noun = 'logo', website = null }: LogoChoice = {},
): Promise<Identity | null> {
  const flow = beginLogoFlow()
  const temporary = new Set<string>()
  try {
    const image = await pickLogoImage(source, { flow, noun, website, temporary })
    if (!image) return null

    if (image.gif) checkGifEdges(image.gif)
    else if (source !== 'website') await pickerHasLeft()
    const upload = image.gif ? image.uri : await cropToPng(flow, image.uri, noun, temporary)
    if (!upload) return null

    const contentType = image.gif ? 'image/gif' : 'image/png'
    const { exists, sizeInBytes } = await files.stat(upload)
    if (!exists) throw unreadableImage()
    checkLogoSize(contentType, sizeInBytes)

    if (logoFlowCancelled(flow)) return null
    const ticket = await api.prepareLogoUpload({
      identityId,
      contentType,
      contentLength: sizeInBytes,
    })
    if (logoFlowCancelled(flow)) return null
    await api.putRecordingFile(ticket, upload)
    if (logoFlowCancelled(flow)) return null
    return await api.completeLogoUpload(identityId)
  } finally {
    endLogoFlow(flow)
    await removeAll(temporary)
  }
}

const pickerHasLeft = () =>
  Platform.OS === 'ios' &&
  new Promise((resolve) => setTimeout(resolve, logoFlowTiming.pickerSettleMs))

// A detailed picture can be too heavy at full size and still good enough at the next one.
const STILL_EDGES = [1024, 768, 512]

async function cropToPng(
  flow: LogoFlow,
  uri: string,
  noun: LogoNoun,
  temporary: Set<string>,
): Promise<string | null> {
  const { address, release } = await files.playableAddress(uri)
  try {
    // Pickers and file headers tell the size of a photo before it is turned upright, or after.
    const size = await imageEditor.measure(address)
    if (!size.width || !size.height) throw unreadableImage()
    const part = await requestLogoCrop(flow, { uri: address, ...size }, noun)
    if (!part) return null

    const crop = isWholeImage(size, part) ? [] : [{ crop: part }]
    let png = ''
    for (const edge of STILL_EDGES) {
      png = await imageEditor.savePng(address, [...crop, ...stillResize(part, edge)])
      temporary.add(png)
      if ((await files.stat(png)).sizeInBytes <= LOGO_UPLOAD_LIMITS.maxBytes) break
    }
    return png
  } finally {
    release()
  }
}

async function removeAll(temporary: Iterable<string>) {
  for (const address of temporary) {
    try {
      await files.remove(address)
    } catch (error) {
      console.warn(`[logo] could not delete a temporary image: ${describeError(error)}`)
    }
  }
}
