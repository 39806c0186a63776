import { blobAt } from '../storage/files.web'
import type { SendFile, UploadAnswer } from './upload.types'
import { uploadAborted, uploadUnanswered } from './uploadFailures'

// `fetch` tells nothing of how much it has sent.
export const sendFile: SendFile = async ({
  url,
  method,
  headers,
  fileAddress,
  onProgress,
  signal,
}) => {
  const blob = await blobAt(fileAddress)
  if (signal?.aborted) throw uploadAborted()

  const request = new XMLHttpRequest()
  const stop = () => request.abort()
  signal?.addEventListener('abort', stop)
  try {
    return await new Promise<UploadAnswer>((resolve, reject) => {
      request.open(method, url)
      for (const [name, value] of Object.entries(headers)) request.setRequestHeader(name, value)
      if (onProgress) {
        request.upload.onprogress = ({ loaded, total }) => onProgress(loaded, total)
      }
      request.onload = () => resolve({ status: request.status, body: request.responseText })
      request.onerror = () => reject(uploadUnanswered())
      request.onabort = () => reject(uploadAborted())
      request.send(blob)
    })
  } finally {
    signal?.removeEventListener('abort', stop)
  }
}
