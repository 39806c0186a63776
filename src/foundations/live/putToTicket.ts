import type { UploadTicket } from '@/foundations/api/accountRecords'
import type { Uploader } from '@/foundations/api/orvoApi'
import { describeError } from '@/foundations/errors/errorTexts'
import {
  apiErrorFromProblem,
  OrvoApiError,
  RecordingFileMissingError,
} from '@/foundations/errors/orvoApiError'
import { sendFile } from '@/platform/sharing/upload'
import type { UploadAnswer } from '@/platform/sharing/upload.types'
import { files } from '@/platform/storage/files'

const FILE_MISSING = 'The recording file is no longer on this phone'

/** Sends a file to storage as the backend's ticket says. */
export const putToTicket: Uploader = async (ticket, fileUri, onProgress, signal) => {
  if (ticket.method !== 'PUT') {
    const { method } = ticket as { method: unknown }
    throw new OrvoApiError(
      'server',
      `The upload ticket asks for ${String(method)}; storage uploads are PUT`,
    )
  }
  const file = await files.stat(fileUri)
  if (!file.exists || file.isFolder) {
    throw new OrvoApiError('not_found', FILE_MISSING, {
      cause: new RecordingFileMissingError(FILE_MISSING),
    })
  }

  const { status, body } = await send(ticket, fileUri, onProgress, signal)
  if (status < 200 || status > 299) throw storageRefusal(status, body)
  onProgress?.(1)
}

async function send(
  { url, method, headers }: UploadTicket,
  fileAddress: string,
  onProgress?: (fraction: number) => void,
  signal?: AbortSignal,
): Promise<UploadAnswer> {
  try {
    return await sendFile({
      url,
      method,
      headers,
      fileAddress,
      signal,
      onProgress:
        onProgress &&
        ((sentBytes, totalBytes) => {
          if (totalBytes > 0) onProgress(Math.min(1, sentBytes / totalBytes))
        }),
    })
  } catch (cause) {
    throw new OrvoApiError('network', `The upload did not finish: ${describeError(cause)}`, {
      cause,
    })
  }
}

/** What storage meant by an answer that is no success; it names its reason in a bit of XML. */
export function storageRefusal(status: number, body: string): OrvoApiError {
  const reason = /<Code>([A-Za-z]{1,64})<\/Code>/.exec(body)?.[1]
  const message = `Storage refused the upload (HTTP ${status}${reason ? `, ${reason}` : ''})`
  return status === 413
    ? apiErrorFromProblem('payload_too_large', message)
    : new OrvoApiError('server', message)
}
