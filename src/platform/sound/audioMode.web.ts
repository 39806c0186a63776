import type { AudioModes, Microphone } from './audioMode.types'

/** Browsers share the audio among pages and apps themselves. */
export const audioModes: AudioModes = {
  recording: async () => {},
  playback: async () => {},
}

export const microphone: Microphone = {
  async permission() {
    // Some browsers do not know this permission by name; asking tells just as well.
    const state = await navigator.permissions
      ?.query({ name: 'microphone' as PermissionName })
      .then((found) => found.state)
      .catch(() => 'prompt')
    // A refusal is taken back beside the address, so trying again always makes sense.
    return { granted: state === 'granted', canAskAgain: true }
  },
  async ask() {
    try {
      const stream = await navigator.mediaDevices.getUserMedia({ audio: true })
      for (const track of stream.getTracks()) track.stop()
      return { granted: true, canAskAgain: true }
    } catch (error) {
      // Without a microphone nobody has refused anything.
      if (error instanceof DOMException && error.name === 'NotAllowedError') {
        return { granted: false, canAskAgain: true }
      }
      throw microphoneFailure(error)
    }
  },
}

/** There is none, or another program has it: told as phones do. */
export const microphoneFailure = (cause: unknown): Error =>
  Object.assign(
    new Error(`The browser could not open the microphone: ${String(cause)}`, { cause }),
    {
      code: 'ERR_RECORDING_DISABLED',
    },
  )
