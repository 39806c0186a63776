/** The failures of an upload without an answer, worded as `fetch` words them on a phone. */
export const uploadUnanswered = (): Error => new TypeError('Network request failed')

export const uploadAborted = (): Error =>
  Object.assign(new Error('The upload was stopped'), { name: 'AbortError' })
