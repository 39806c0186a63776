import { Animated, Easing, Platform } from 'react-native'

/** How sheets move; tests switch `animate` off. */
export const sheetMotion = {
  animate: true,
  /** Longest wait for iOS to tell that it has taken the sheet away. */
  dismissWaitMs: 450,
  /** By when iOS must have shown the sheet. */
  showWatchdogMs: 1500,
}

const CLOSE_MS = 180

// The web layer has no animation driver beside the script and warns when asked for one.
export const useNativeDriver = Platform.OS !== 'web'

type Timer = ReturnType<typeof setTimeout>

/** Closes one sheet once, whichever way it is asked to, and tells its owner once. */
export class SheetCloser {
  leaving = false
  done = false
  timer: Timer | undefined
  watchdog: Timer | undefined
  onScreen = false
  disposed = false
  closing: Animated.CompositeAnimation | undefined
  /** React may start, stop and start a component again; an old start's endings count for nothing. */
  life = 0
  reported = false
  onDismissed: (after?: () => void) => void = () => {}
  onPresentationFailed: (() => void) | undefined
  private after: (() => void) | undefined
  private locked = false

  constructor(
    private readonly progress: Animated.Value,
    private readonly hideModal: () => void,
  ) {}

  listen(onDismissed: (after?: () => void) => void, onPresentationFailed?: () => void) {
    this.onDismissed = onDismissed
    this.onPresentationFailed = onPresentationFailed
  }

  mount() {
    if (this.reported) return
    this.dispose()
    this.life += 1
    this.disposed = false
    this.leaving = false
    this.done = false
    this.onScreen = false
  }

  /** iOS silently shows no sheet while another layer is coming or going. */
  watchPresentation() {
    if (Platform.OS !== 'ios' || this.disposed) return
    this.watchdog = setTimeout(() => {
      if (!this.onScreen && !this.leaving) this.onPresentationFailed?.()
    }, sheetMotion.showWatchdogMs)
  }

  presented() {
    this.onScreen = true
    clearTimeout(this.watchdog)
  }

  lock(locked: boolean) {
    this.locked = locked
  }

  /** The person sends the sheet away. */
  dismiss() {
    if (!this.locked) this.close()
  }

  /** The first close wins, with what shall follow it. */
  close(after?: () => void) {
    if (this.disposed || this.leaving) return
    this.leaving = true
    this.after = after
    const life = this.life
    const ended = () => {
      if (this.disposed || this.life !== life) return
      this.closing = undefined
      this.hideModal()
      this.finishOnceGone()
    }
    if (!sheetMotion.animate) return ended()
    this.closing = Animated.timing(this.progress, {
      toValue: 0,
      duration: CLOSE_MS,
      easing: Easing.in(Easing.cubic),
      useNativeDriver,
    })
    this.closing.start(ended)
  }

  /** iOS drops an alert or a sheet that is raised before this one has left the screen. */
  private finishOnceGone() {
    if (Platform.OS !== 'ios') return this.finish()
    this.timer = setTimeout(() => this.finish(), sheetMotion.dismissWaitMs)
  }

  finish() {
    if (this.disposed || this.done || !this.leaving) return
    this.done = true
    this.reported = true
    const { after } = this
    this.dispose()
    this.onDismissed(after)
  }

  dispose() {
    this.disposed = true
    clearTimeout(this.timer)
    clearTimeout(this.watchdog)
    this.after = undefined
    const { closing } = this
    this.closing = undefined
    closing?.stop()
  }
}
