import AppIntents
import SwiftUI
import WidgetKit

struct RecordWidget: Widget {
  var body: some WidgetConfiguration {
    StaticConfiguration(kind: "OrvoRecord", provider: SnapshotProvider()) { entry in
      RecordButtons(snapshot: entry.snapshot).widgetSurface()
    }
    .configurationDisplayName("Record")
    .description("Record a conversation, or say what happened in one.")
    .supportedFamilies([.systemSmall])
  }
}

private struct RecordButtons: View {
  let snapshot: SharedFiles.Snapshot?

  var body: some View {
    if #available(iOS 17.0, *) {
      VStack(spacing: 8) {
        Button(intent: LaunchIntent(action: "record")) {
          ActionLabel(text: "Record", symbol: "mic.fill", isMain: true)
        }
        Button(intent: LaunchIntent(action: "debrief")) {
          ActionLabel(text: "Debrief", symbol: "text.bubble.fill", isMain: false)
        }
      }
      .buttonStyle(.plain)
    } else {
      // Before iOS 17 a small widget is one single link.
      ActionLabel(text: "Record", symbol: "mic.fill", isMain: true)
        .widgetURL(snapshot?.link(to: "record"))
    }
  }
}

private struct ActionLabel: View {
  @Environment(\.widgetRenderingMode) private var renderingMode
  let text: String
  let symbol: String
  let isMain: Bool

  /// A home screen in one colour draws all of it alike: words on a full ground would be gone.
  private var ground: Color {
    let color = isMain ? Color.orvo : Color(uiColor: .secondarySystemBackground)
    return renderingMode == .fullColor ? color : color.opacity(isMain ? 0.3 : 0.15)
  }

  var body: some View {
    Label(text, systemImage: symbol)
      .font(.headline)
      .lineLimit(1)
      .minimumScaleFactor(0.7)
      .frame(maxWidth: .infinity, maxHeight: .infinity)
      .foregroundStyle(isMain ? Color.white : Color.primary)
      .background(ground, in: RoundedRectangle(cornerRadius: 14, style: .continuous))
  }
}
