export type UploadRequest = {
  url: string
  method: 'PUT'
  headers: Readonly<Record<string, string>>
  /** Address of the file in the files port; it is streamed, never read whole. */
  fileAddress: string
  onProgress?: (sentBytes: number, totalBytes: number) => void
  signal?: AbortSignal
}

export type UploadAnswer = { status: number; body: string }

/**
 * Sends a file as the raw body of one request. Any answer of the server resolves, refusals too.
 * Without an answer it rejects: a TypeError "Network request failed", or an error named "AbortError"
 * once `signal` has aborted.
 */
export type SendFile = (request: UploadRequest) => Promise<UploadAnswer>
