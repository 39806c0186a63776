import type { FilesNow } from './filesNow.types'

function unsupported(): never {
  throw new Error('A browser has no files that can be used at once')
}

export const filesNow: FilesNow = {
  stat: () => ({ exists: false, sizeInBytes: null, modifiedAt: null }),
  filesIn: () => [],
  readText: unsupported,
  writeText: unsupported,
  makeFolder: unsupported,
  removeFolder: unsupported,
  copy: unsupported,
  remove: unsupported,
  sharedContainer: () => null,
}
