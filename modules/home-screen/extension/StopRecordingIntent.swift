import AppIntents
import Foundation

/// The Stop button on the lock screen. The system runs it in the app's process, where
/// HomeScreenModule.swift hears of it.
@available(iOS 17.0, *)
struct StopRecordingIntent: LiveActivityIntent {
  static let title: LocalizedStringResource = "Stop recording"
  static let isDiscoverable: Bool = false

  @Parameter(title: "Recording")
  var activityId: String

  init() {}

  init(activityId: String) {
    self.activityId = activityId
  }

  func perform() async throws -> some IntentResult {
    NotificationCenter.default.post(
      name: Notification.Name("OrvoActivityPress"),
      object: nil,
      userInfo: ["target": "stop", "source": activityId]
    )
    return .result()
  }
}
