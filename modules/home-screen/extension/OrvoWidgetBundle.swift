import SwiftUI
import WidgetKit

@main
struct OrvoWidgetBundle: WidgetBundle {
  var body: some Widget {
    RecordWidget()
    CardWidget()
    RecordingActivity()
  }
}

struct SnapshotEntry: TimelineEntry {
  let date: Date
  let snapshot: SharedFiles.Snapshot?
}

/// The app asks for new widgets whenever it has written new files, so none grow old by themselves.
struct SnapshotProvider: TimelineProvider {
  func placeholder(in context: Context) -> SnapshotEntry {
    return SnapshotEntry(date: Date(), snapshot: nil)
  }

  func getSnapshot(in context: Context, completion: @escaping (SnapshotEntry) -> Void) {
    completion(SnapshotEntry(date: Date(), snapshot: SharedFiles.snapshot()))
  }

  func getTimeline(in context: Context, completion: @escaping (Timeline<SnapshotEntry>) -> Void) {
    let entry = SnapshotEntry(date: Date(), snapshot: SharedFiles.snapshot())
    completion(Timeline(entries: [entry], policy: .never))
  }
}

extension Color {
  static let orvo = Color(hex: "#6e1a2c") ?? .red

  /// "#rrggbb"
  init?(hex: String) {
    guard hex.count == 7, let value = Int(hex.dropFirst(), radix: 16) else { return nil }
    self.init(
      red: Double(value >> 16 & 0xff) / 255,
      green: Double(value >> 8 & 0xff) / 255,
      blue: Double(value & 0xff) / 255
    )
  }
}

extension View {
  /// Since iOS 17 the system keeps the margins and may leave the background out.
  @ViewBuilder
  func widgetSurface() -> some View {
    if #available(iOS 17.0, *) {
      containerBackground(Color(uiColor: .systemBackground), for: .widget)
    } else {
      padding()
        .frame(maxWidth: .infinity, maxHeight: .infinity)
        .background(Color(uiColor: .systemBackground))
    }
  }
}
