import { Directory, File, Paths } from 'expo-file-system'

import type { Files } from './files.types'

const withSlash = (address: string) => (address.endsWith('/') ? address : `${address}/`)

export const files: Files = {
  documents: withSlash(Paths.document.uri),
  cache: withSlash(Paths.cache.uri),

  async stat(address) {
    if (Paths.info(address).isDirectory) {
      return { exists: true, isFolder: true, sizeInBytes: 0, modifiedAt: null }
    }
    const { exists, size, modificationTime } = new File(address).info()
    return {
      exists,
      isFolder: false,
      sizeInBytes: size ?? 0,
      modifiedAt: modificationTime ?? null,
    }
  },

  async list(folder) {
    const directory = new Directory(folder)
    return directory.exists ? directory.list().map((entry) => entry.name) : []
  },

  async makeFolder(folder) {
    new Directory(folder).create({ intermediates: true, idempotent: true })
  },

  readText: (address) => new File(address).text(),

  async readStart(address, count) {
    const handle = new File(address).open()
    try {
      return handle.readBytes(count)
    } finally {
      handle.close()
    }
  },

  async writeText(address, text) {
    new File(address).write(text)
  },

  async writeBytes(address, bytes) {
    new File(address).write(bytes)
  },

  move: (from, to) => new File(from).move(new File(to), { overwrite: true }),

  copy: (from, to) => new File(from).copy(new File(to), { overwrite: true }),

  async remove(address) {
    const { exists, isDirectory } = Paths.info(address)
    if (!exists) return
    if (isDirectory) new Directory(address).delete()
    else new File(address).delete()
  },

  async playableAddress(address) {
    return { address, release: () => {} }
  },
}
