import { requireOptionalNativeModule } from 'expo'

type Ticks = { addListener(event: 'onTick', ticked: () => void): { remove(): void } }

/** Our own module in modules/recording-ticks, for Android: an iPhone lets the timers of a recorder run. */
const ticks = requireOptionalNativeModule<Ticks>('OrvoRecordingTicks')

/**
 * Tells once a second that time goes by, also while another app is in front and timers stand still; gives
 * back how to stop. It says nothing where timers will do.
 */
export function onRecordingTick(ticked: () => void): () => void {
  const listening = ticks?.addListener('onTick', ticked)
  return () => listening?.remove()
}
