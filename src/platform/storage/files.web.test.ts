/** @jest-environment node */
import '../testing/indexedDb'

import { blobAt, files } from './files.web'

const folder = `${files.documents}recordings/`

test('what is written is read again, moved over an older file, listed and removed with its folder', async () => {
  await files.makeFolder(folder)
  await files.writeText(`${folder}take.json.new`, '{"length":2}')
  await files.writeText(`${folder}take.json`, '{"length":1}')
  await files.move(`${folder}take.json.new`, `${folder}take.json`)
  await files.writeBytes(`${folder}inner/take.webm`, new Uint8Array([1, 2, 3]))

  expect(await files.readText(`${folder}take.json`)).toBe('{"length":2}')
  expect((await files.list(folder)).sort()).toEqual(['inner', 'take.json'])
  expect(await files.stat(`${folder}inner/take.webm`)).toMatchObject({
    exists: true,
    sizeInBytes: 3,
  })
  expect(await files.stat(`${folder}inner`)).toMatchObject({ exists: true, isFolder: true })

  // A neighbour whose name only begins alike stays.
  await files.writeText(`${files.documents}recordings-old`, 'kept')
  await files.remove(folder)
  expect(await files.list(folder)).toEqual([])
  expect(await files.readText(`${files.documents}recordings-old`)).toBe('kept')
})

test('a missing file is told apart from an empty one and loses nothing when moved', async () => {
  await files.writeText(`${files.cache}empty`, '')
  expect(await files.stat(`${files.cache}empty`)).toMatchObject({ exists: true, sizeInBytes: 0 })
  expect(await files.stat(`${files.cache}none`)).toMatchObject({ exists: false })
  await expect(files.move(`${files.cache}none`, `${files.cache}empty`)).rejects.toThrow()
  expect((await blobAt(`${files.cache}empty`)).size).toBe(0)
})
