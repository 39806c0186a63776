import type { WebsiteLogo } from '@/foundations/api/accountRecords'

import { STILL_ONLY_NOTE } from './logoChecks'
import { createLogoFlows, type CropStep, type WebsiteStep } from './logoFlow'

const image = { uri: 'file:///a.png', width: 10, height: 10 }
const part = { originX: 0, originY: 0, width: 5, height: 5 }
const fromWebsite = { id: 'img' } as WebsiteLogo

const crop = (flows: Flows) => flows.snapshot() as CropStep
type Flows = ReturnType<typeof createLogoFlows>

/** What the screens show at the moment at which the job goes on. */
const whenAnswered = async (flows: Flows, answer: Promise<unknown>) => [
  await answer,
  flows.snapshot()?.kind ?? null,
]

test('one flow goes from a website over the crop to its upload, and a note shows once', async () => {
  const flows = createLogoFlows()
  const flow = flows.begin()
  const picked = whenAnswered(flows, flows.requestWebsite(flow, null, 'logo'))
  ;(flows.snapshot() as WebsiteStep).resolve(fromWebsite, true)
  expect(await picked).toEqual([fromWebsite, 'working'])

  const cropped = whenAnswered(flows, flows.requestCrop(flow, image, 'logo'))
  expect(crop(flows).note).toBe(STILL_ONLY_NOTE)
  crop(flows).resolve(part)
  expect(await cropped).toEqual([part, null])
  flows.cancel()
  expect(flows.isCancelled(flow)).toBe(false)

  void flows.requestCrop(flow, image, 'logo')
  expect(crop(flows).note).toBeNull()
  flows.end(flow)
  expect([flows.snapshot(), flows.isCancelled(flow)]).toEqual([null, true])
})

test('a second flow takes the place of the first, whose late answer changes nothing', async () => {
  const flows = createLogoFlows()
  const [first, second] = [flows.begin(), flows.begin()]
  const left = flows.requestCrop(first, image, 'logo')
  const leftStep = crop(flows)
  flows.claim(1)
  void flows.requestCrop(second, image, 'photo')
  expect(await left).toBeNull()
  leftStep.resolve(part)
  expect(crop(flows).noun).toBe('photo')
  expect([first, second].map(flows.isCancelled)).toEqual([true, false])
  // Nobody has claimed the second one yet.
  flows.hostGone(1)
  expect(crop(flows).noun).toBe('photo')
  flows.claim(2)
  flows.hostGone(2)
  expect(flows.isCancelled(second)).toBe(true)
})

test('a sign-out answers and ends every flow, also one that shows nothing', async () => {
  const flows = createLogoFlows()
  const [uploading, choosing] = [flows.begin(), flows.begin()]
  const answer = flows.requestWebsite(choosing, null, 'logo')
  flows.reset()
  expect(await answer).toBeNull()
  expect([uploading, choosing].map(flows.isCancelled)).toEqual([true, true])
  expect(await flows.requestCrop(uploading, image, 'logo')).toBeNull()

  const listener = jest.fn()
  flows.subscribe(listener)
  flows.reset()
  flows.cancel()
  expect(listener).not.toHaveBeenCalled()
})
