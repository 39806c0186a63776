import type { RecordingStore } from '../store/recordingStore'

export async function recoverTakesOnce(_store: RecordingStore): Promise<void> {}

export function useRecoverTakes(): void {}
