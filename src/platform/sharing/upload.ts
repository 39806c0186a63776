import { File, UploadType } from 'expo-file-system'

import type { SendFile } from './upload.types'
import { uploadAborted, uploadUnanswered } from './uploadFailures'

export const sendFile: SendFile = async ({
  url,
  method,
  headers,
  fileAddress,
  onProgress,
  signal,
}) => {
  if (signal?.aborted) throw uploadAborted()
  const task = new File(fileAddress).createUploadTask(url, {
    httpMethod: method,
    uploadType: UploadType.BINARY_CONTENT,
    headers: { ...headers },
    // iOS goes on sending while the phone is locked.
    sessionType: 'background',
    onProgress: onProgress && (({ bytesSent, totalBytes }) => onProgress(bytesSent, totalBytes)),
    signal,
  })
  try {
    const { status, body } = await task.uploadAsync()
    return { status, body }
  } catch {
    // The system's own words may quote the address, which is signed and must reach no log.
    throw signal?.aborted ? uploadAborted() : uploadUnanswered()
  } finally {
    task.release()
  }
}
