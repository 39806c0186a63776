import ActivityKit
import ExpoModulesCore
import Foundation
import WidgetKit

/// The phone's side of src/platform/homeScreen.types.ts.
public final class HomeScreenModule: Module {
  /// StopRecordingIntent.swift posts it, in the app's own process.
  private static let press = Notification.Name("OrvoActivityPress")
  private var observer: NSObjectProtocol?

  public func definition() -> ModuleDefinition {
    Name("OrvoHomeScreen")

    Events("onPress")

    OnStartObserving("onPress") {
      self.stopObserving()
      self.observer = NotificationCenter.default.addObserver(
        forName: Self.press, object: nil, queue: nil
      ) { [weak self] notification in
        self?.sendEvent("onPress", notification.userInfo as? [String: Any] ?? [:])
      }
    }

    OnStopObserving("onPress") {
      self.stopObserving()
    }

    OnDestroy {
      self.stopObserving()
    }

    Function("reloadWidgets") {
      WidgetCenter.shared.reloadAllTimelines()
    }

    // Foundation's own move deletes the older file first; a widget could meet neither.
    Function("replaceFile") { (from: URL, to: URL) in
      if rename(from.path, to.path) != 0 {
        throw FileNotReplacedException(String(cString: strerror(errno)))
      }
    }

    Function("activityIds") { () -> [String] in
      return Activity<OrvoRecording>.activities.map { $0.id }
    }

    Function("startActivity") { (props: RecordingProps, address: URL, staleAtMs: Double) -> String in
      let activity = try Activity.request(
        attributes: OrvoRecording(address: address),
        content: props.content(staleAtMs: staleAtMs),
        pushType: nil
      )
      return activity.id
    }

    AsyncFunction("updateActivity") { (id: String, props: RecordingProps, staleAtMs: Double) in
      let activity = try findActivity(id)
      await activity.update(props.content(staleAtMs: staleAtMs))
    }

    AsyncFunction("endActivity") { (id: String) in
      let activity = try findActivity(id)
      await activity.end(nil, dismissalPolicy: .immediate)
    }
  }

  private func stopObserving() {
    if let observer {
      NotificationCenter.default.removeObserver(observer)
    }
    observer = nil
  }
}

struct RecordingProps: Record {
  @Field var title: String = ""
  @Field var timerStartMs: Double = 0
  @Field var pausedAtMs: Double?

  func content(staleAtMs: Double) -> ActivityContent<OrvoRecording.ContentState> {
    return ActivityContent(
      state: OrvoRecording.ContentState(
        title: title,
        timerStart: date(timerStartMs),
        pausedAt: pausedAtMs.map(date)
      ),
      staleDate: date(staleAtMs)
    )
  }
}

private func date(_ milliseconds: Double) -> Date {
  return Date(timeIntervalSince1970: milliseconds / 1000)
}

private func findActivity(_ id: String) throws -> Activity<OrvoRecording> {
  guard let activity = Activity<OrvoRecording>.activities.first(where: { $0.id == id }) else {
    throw LiveActivityNotFoundException()
  }
  return activity
}

/// Reaches the script as "ERR_LIVE_ACTIVITY_NOT_FOUND", which it takes for no failure.
internal final class LiveActivityNotFoundException: Exception, @unchecked Sendable {
  override var reason: String {
    "Can't find live activity"
  }
}

internal final class FileNotReplacedException: GenericException<String>, @unchecked Sendable {
  override var reason: String {
    "A file could not take the place of another: \(param)"
  }
}
