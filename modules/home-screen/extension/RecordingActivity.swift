import ActivityKit
import AppIntents
import SwiftUI
import WidgetKit

/// A running recording on the lock screen and in the Dynamic Island.
struct RecordingActivity: Widget {
  var body: some WidgetConfiguration {
    ActivityConfiguration(for: OrvoRecording.self) { context in
      Banner(context: context)
        .padding()
        .widgetURL(context.attributes.address)
    } dynamicIsland: { context in
      DynamicIsland {
        DynamicIslandExpandedRegion(.leading) {
          HStack {
            StatusSymbol(context: context).foregroundStyle(Color.island)
            if !context.isStale {
              Text(context.statusText).font(.headline).lineLimit(1)
            }
          }
        }
        DynamicIslandExpandedRegion(.trailing) {
          if !context.isStale {
            RecordedTime(state: context.state, size: 20).frame(width: 96, alignment: .trailing)
          }
        }
        DynamicIslandExpandedRegion(.bottom) {
          if context.isStale {
            Text(staleText).font(.subheadline).lineLimit(2)
          } else {
            HStack {
              Spacer()
              StopButton(activityId: context.activityID, accent: .island)
                .labelStyle(.titleAndIcon)
            }
          }
        }
      } compactLeading: {
        StatusSymbol(context: context).foregroundStyle(Color.island)
      } compactTrailing: {
        if context.isStale {
          Text("Open Orvo").font(.system(size: 14, weight: .semibold))
        } else {
          RecordedTime(state: context.state, size: 14).frame(width: 60, alignment: .trailing)
        }
      } minimal: {
        StatusSymbol(context: context).foregroundStyle(Color.island)
      }
      .widgetURL(context.attributes.address)
    }
  }
}

/// For when the app has long said nothing: nobody can claim then that it still records.
private let staleText = "Recording may have stopped. Open Orvo."

private extension Color {
  static let island = Color(hex: "#c9647a") ?? .pink
}

private extension ActivityViewContext where Attributes == OrvoRecording {
  var statusText: String {
    return state.pausedAt == nil ? state.title : "Paused"
  }
}

private struct Banner: View {
  @Environment(\.colorScheme) private var colorScheme
  let context: ActivityViewContext<OrvoRecording>

  private var accent: Color {
    return colorScheme == .dark ? .island : .orvo
  }

  var body: some View {
    HStack(spacing: 12) {
      StatusSymbol(context: context)
        .font(.system(size: 22))
        .foregroundStyle(accent)
      if context.isStale {
        Text(staleText).font(.headline).lineLimit(2)
        Spacer(minLength: 0)
      } else {
        Text(context.statusText).font(.headline).lineLimit(1).fixedSize()
        Spacer(minLength: 0)
        RecordedTime(state: context.state, size: 24)
          .frame(minWidth: 80, maxWidth: .infinity, alignment: .trailing)
        StopButton(activityId: context.activityID, accent: accent)
          .labelStyle(.iconOnly)
      }
    }
  }
}

private struct StatusSymbol: View {
  let context: ActivityViewContext<OrvoRecording>

  private var name: String {
    if context.isStale { return "exclamationmark.triangle.fill" }
    return context.state.pausedAt == nil ? "mic.fill" : "pause.fill"
  }

  var body: some View {
    Image(systemName: name)
  }
}

/// Counts by itself, for longer than any recording can last.
private struct RecordedTime: View {
  let state: OrvoRecording.ContentState
  let size: CGFloat

  var body: some View {
    Text(
      timerInterval: state.timerStart...state.timerStart.addingTimeInterval(24 * 60 * 60),
      pauseTime: state.pausedAt,
      countsDown: false
    )
    .font(.system(size: size, weight: .semibold))
    .monospacedDigit()
    .multilineTextAlignment(.trailing)
  }
}

/// Before iOS 17 nothing on the lock screen can be pressed; a tap opens the recorder there.
private struct StopButton: View {
  let activityId: String
  let accent: Color

  var body: some View {
    if #available(iOS 17.0, *) {
      Button(intent: StopRecordingIntent(activityId: activityId)) {
        Label("Stop", systemImage: "stop.fill").lineLimit(1)
      }
      .buttonStyle(.borderedProminent)
      .tint(accent)
      .fixedSize()
      .accessibilityLabel("Stop recording")
    }
  }
}
