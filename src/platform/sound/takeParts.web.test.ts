import '../testing/indexedDb'

import { blobAt, files } from '../storage/files.web'
import { joinTake, writeTakePart } from './takeParts.web'

const TAKE = `${files.documents}Audio/recording-1.webm`

test('a take is joined in order from the parts that a reload has left', async () => {
  const said = Array.from({ length: 12 }, (_, index) => `${index} `)
  await Promise.all(said.map((part, index) => writeTakePart(TAKE, index, new Blob([part]))))
  await joinTake(TAKE)
  // Joining again, as after a page that went away in between, changes nothing.
  await writeTakePart(TAKE, 3, new Blob(['left over']))
  await joinTake(TAKE)
  expect((await blobAt(TAKE)).size).toBe(said.join('').length)
  expect(await files.list(TAKE)).toEqual([])
  expect(await files.list(`${files.documents}Audio`)).toEqual(['recording-1.webm'])
})
