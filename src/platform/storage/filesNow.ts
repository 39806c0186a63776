import { Directory, File, Paths } from 'expo-file-system'

import type { FilesNow } from './filesNow.types'

export const filesNow: FilesNow = {
  stat(address) {
    const file = new File(address)
    if (!file.exists) return { exists: false, sizeInBytes: null, modifiedAt: null }
    return { exists: true, sizeInBytes: file.size, modifiedAt: file.modificationTime }
  },

  filesIn(folder) {
    const directory = new Directory(folder)
    if (!directory.exists) return []
    return directory.list().flatMap((entry) => (entry instanceof File ? [entry.uri] : []))
  },

  readText: (address) => new File(address).textSync(),
  writeText(address, text) {
    const file = new File(address)
    if (!file.exists) file.create()
    file.write(text)
  },
  makeFolder: (folder) => new Directory(folder).create({ intermediates: true, idempotent: true }),
  removeFolder(folder) {
    const directory = new Directory(folder)
    if (directory.exists) directory.delete()
  },
  copy: (from, to) => new File(from).copySync(new File(to)),
  remove: (address) => new File(address).delete(),
  sharedContainer: (groupId) => Paths.appleSharedContainers[groupId]?.uri ?? null,
}
