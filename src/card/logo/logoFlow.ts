import type { WebsiteLogo } from '@/foundations/api/accountRecords'
import { createStore } from '@/foundations/createStore'
import type { ImagePart, ImageSize } from '@/platform/pictures/imageEditor.types'
import { createHostStack } from '@/ui/stores/hostStack'

import { STILL_ONLY_NOTE } from './logoChecks'
import type { LogoNoun } from './logoNoun'

export type LogoFlow = { id: number }
export type ImageToCrop = ImageSize & { uri: string }

export type WebsiteStep = {
  kind: 'website'
  id: number
  /** Looked up at once. */
  website: string | null
  noun: LogoNoun
  resolve: (image: WebsiteLogo | null, stillOnly?: boolean) => void
}
export type CropStep = {
  kind: 'crop'
  id: number
  note: string | null
  image: ImageToCrop
  noun: LogoNoun
  resolve: (part: ImagePart | null) => void
}
export type LogoFlowStep = WebsiteStep | CropStep | { kind: 'working' }

/** An iPhone never shows what is raised while its photo or file picker is still leaving. */
export const logoFlowTiming = { pickerSettleMs: 600, showWatchdogMs: 8000 }

/**
 * Changing a logo is one job that now and then needs a full screen: the job begins a flow, asks for a
 * step and waits for the answer. One step shows at a time in the whole app.
 *
 * Each change updates first, then tells its listeners, then answers the job, which so always finds the
 * screens as it left them.
 */
export function createLogoFlows() {
  const step = createStore<LogoFlowStep | null>(null)
  const open = new Set<number>()
  const notes = new Map<number, string>()
  let shown: number | null = null
  let claimant: number | null = null
  let giveUp: (() => void) | null = null
  let flowCounter = 0
  let requestCounter = 0

  function hide(answer: (() => void) | null) {
    shown = claimant = giveUp = null
    step.set(null)
    answer?.()
  }

  function close(flowId: number) {
    open.delete(flowId)
    notes.delete(flowId)
    if (shown === flowId) hide(giveUp)
  }

  function show(flowId: number, next: LogoFlowStep, answerWithNull: () => void) {
    if (shown !== null && shown !== flowId) close(shown)
    const giveUpEarlier = giveUp
    shown = flowId
    giveUp = answerWithNull
    step.set(next)
    giveUpEarlier?.()
  }

  const cancel = () => {
    if (shown !== null) close(shown)
  }

  return {
    snapshot: step.get,
    subscribe: step.subscribe,

    begin(): LogoFlow {
      flowCounter += 1
      open.add(flowCounter)
      return { id: flowCounter }
    },
    isCancelled: (flow: LogoFlow) => !open.has(flow.id),

    requestWebsite: (flow: LogoFlow, website: string | null, noun: LogoNoun) =>
      new Promise<WebsiteLogo | null>((answer) => {
        if (!open.has(flow.id)) return answer(null)
        requestCounter += 1
        const request: WebsiteStep = {
          kind: 'website',
          id: requestCounter,
          website,
          noun,
          resolve(image, stillOnly = false) {
            if (step.get() !== request) return
            if (!image) return close(flow.id)
            if (stillOnly) notes.set(flow.id, STILL_ONLY_NOTE)
            giveUp = null
            step.set({ kind: 'working' })
            answer(image)
          },
        }
        show(flow.id, request, () => answer(null))
      }),

    requestCrop: (flow: LogoFlow, image: ImageToCrop, noun: LogoNoun) =>
      new Promise<ImagePart | null>((answer) => {
        if (!open.has(flow.id)) return answer(null)
        requestCounter += 1
        const request: CropStep = {
          kind: 'crop',
          id: requestCounter,
          note: notes.get(flow.id) ?? null,
          image,
          noun,
          resolve(part) {
            if (step.get() !== request) return
            if (part) hide(() => answer(part))
            else close(flow.id)
          },
        }
        notes.delete(flow.id)
        show(flow.id, request, () => answer(null))
      }),

    end: (flow: LogoFlow) => close(flow.id),
    cancel,
    reset() {
      for (const flowId of [...open]) close(flowId)
    },
    claim(hostId: number) {
      if (step.get()) claimant = hostId
    },
    hostGone(hostId: number) {
      if (claimant === hostId) cancel()
    },
  }
}

export const logoFlowHosts = createHostStack()
const flows = createLogoFlows()

export const beginLogoFlow = flows.begin
/** Whether the job behind a flow is to stop. */
export const logoFlowCancelled = flows.isCancelled
export const requestWebsiteLogo = flows.requestWebsite
export const requestLogoCrop = flows.requestCrop
/** The job is over, whatever came of it. */
export const endLogoFlow = flows.end
export const cancelLogoFlow = flows.cancel
/** At sign-out no job may go on in the next account's name. */
export const resetLogoFlow = flows.reset
export const claimLogoFlow = flows.claim
export const logoFlowHostGone = flows.hostGone
export const logoFlowSnapshot = flows.snapshot
export const subscribeLogoFlow = flows.subscribe
