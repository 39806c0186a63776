import AppIntents

/// A button of a widget that starts something in the app. It is part of the app as well, since the system
/// may run it in either process.
@available(iOS 17.0, *)
struct LaunchIntent: AppIntent {
  static let title: LocalizedStringResource = "Start in Orvo"
  static let openAppWhenRun: Bool = true
  static let isDiscoverable: Bool = false

  @Parameter(title: "Action")
  var action: String

  init() {}

  init(action: String) {
    self.action = action
  }

  func perform() async throws -> some IntentResult {
    try SharedFiles.leaveTicket(action: action)
    return .result()
  }
}
