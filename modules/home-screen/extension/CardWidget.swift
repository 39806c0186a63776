import CoreImage.CIFilterBuiltins
import SwiftUI
import WidgetKit

struct CardWidget: Widget {
  var body: some WidgetConfiguration {
    StaticConfiguration(kind: "OrvoCard", provider: SnapshotProvider()) { entry in
      CardFace(snapshot: entry.snapshot).widgetSurface()
    }
    .configurationDisplayName("My card")
    .description("Your card, ready to be scanned.")
    .supportedFamilies([.systemSmall, .systemMedium])
  }
}

private struct CardFace: View {
  @Environment(\.widgetFamily) private var family
  let snapshot: SharedFiles.Snapshot?

  var body: some View {
    // The default identity comes first.
    if let snapshot, let card = snapshot.cards.first {
      HStack(spacing: 16) {
        if family == .systemMedium {
          CardText(card: card)
        }
        QrCode(text: card.url, label: "QR code of \(card.name)’s card")
      }
      .widgetURL(snapshot.link(to: "card", identity: card.id))
    } else {
      VStack(spacing: 8) {
        Image(systemName: "person.crop.rectangle")
          .font(.title)
          .foregroundStyle(.secondary)
        Text("Open Orvo to set up your card.")
          .font(.footnote)
          .foregroundStyle(.secondary)
          .multilineTextAlignment(.center)
      }
    }
  }
}

private struct CardText: View {
  let card: SharedFiles.Card

  var body: some View {
    VStack(alignment: .leading, spacing: 4) {
      Capsule()
        .fill(card.color.flatMap { Color(hex: $0) } ?? Color.orvo)
        .frame(width: 32, height: 4)
      Spacer(minLength: 0)
      Text(card.name)
        .font(.headline)
        .lineLimit(2)
      if let title = card.title {
        Text(title)
          .font(.subheadline)
          .lineLimit(2)
      }
      if let company = card.company {
        Text(company)
          .font(.subheadline)
          .foregroundStyle(.secondary)
          .lineLimit(1)
      }
    }
    .frame(maxWidth: .infinity, alignment: .leading)
  }
}

/// Always dark on white, since some cameras read no other codes.
private struct QrCode: View {
  let text: String
  let label: String

  var body: some View {
    if let image = drawn {
      picture(Image(image, scale: 1, label: Text(label)).interpolation(.none).resizable())
        .aspectRatio(1, contentMode: .fit)
        .padding(8)
        .background(Color.white, in: RoundedRectangle(cornerRadius: 10, style: .continuous))
    }
  }

  /// A home screen in one colour would otherwise fill the code with it.
  @ViewBuilder
  private func picture(_ image: Image) -> some View {
    if #available(iOS 18.0, *) {
      image.widgetAccentedRenderingMode(.fullColor)
    } else {
      image
    }
  }

  private var drawn: CGImage? {
    let code = CIFilter.qrCodeGenerator()
    code.message = Data(text.utf8)
    code.correctionLevel = "M"
    guard let output = code.outputImage else { return nil }
    return CIContext().createCGImage(output, from: output.extent)
  }
}
