package app.orvo.recordingticks

import android.os.Handler
import android.os.Looper
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

private const val EVERY_MS = 1000L

/**
 * Tells the script once a second that time goes by, for as long as it listens. Its own timers stand still
 * while another app is in front, and then nobody would notice that a meeting is over.
 */
class RecordingTicksModule : Module() {
  private val handler = Handler(Looper.getMainLooper())

  private val tick = object : Runnable {
    override fun run() {
      sendEvent("onTick")
      handler.postDelayed(this, EVERY_MS)
    }
  }

  override fun definition() = ModuleDefinition {
    Name("OrvoRecordingTicks")

    Events("onTick")

    OnStartObserving("onTick") {
      handler.removeCallbacks(tick)
      handler.postDelayed(tick, EVERY_MS)
    }

    OnStopObserving("onTick") {
      handler.removeCallbacks(tick)
    }

    OnDestroy {
      handler.removeCallbacks(tick)
    }
  }
}
