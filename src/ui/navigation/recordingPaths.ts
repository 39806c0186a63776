const RECORDING_PATHS = ['/record', '/debrief', '/import']

/** Whether somebody is in the middle of a recording there, or about to bring one in: nothing calls them away. */
export const isRecordingPath = (path: string): boolean => RECORDING_PATHS.includes(path)
