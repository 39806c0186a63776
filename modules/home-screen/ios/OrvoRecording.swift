import ActivityKit
import Foundation

/// A running recording as the lock screen shows it. The app's module and the widget extension are both
/// built with this file: the system matches the two by the name of the type and by its fields.
struct OrvoRecording: ActivityAttributes {
  struct ContentState: Codable, Hashable {
    var title: String
    /// Where a clock that counts up starts, so that it shows the recorded time.
    var timerStart: Date
    var pausedAt: Date?
  }

  /// What a tap opens.
  var address: URL
}
