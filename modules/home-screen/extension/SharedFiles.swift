import Foundation

/// The files that app and widgets share. The app's side, with the rules for them, is src/widgets/store.
enum SharedFiles {
  struct Snapshot: Decodable {
    var launchKey: String
    var cards: [Card]
  }

  struct Card: Decodable {
    var id: String
    var label: String
    var name: String
    var title: String?
    var company: String?
    var url: String
    var color: String?
  }

  private static var container: URL? {
    guard let group = Bundle.main.object(forInfoDictionaryKey: "OrvoAppGroup") as? String else {
      return nil
    }
    return FileManager.default.containerURL(forSecurityApplicationGroupIdentifier: group)
  }

  /// nil while nobody is signed in.
  static func snapshot() -> Snapshot? {
    guard let file = container?.appendingPathComponent("OrvoWidgets/cards.json"),
      let data = try? Data(contentsOf: file)
    else { return nil }
    return try? JSONDecoder().decode(Snapshot.self, from: data)
  }

  /// Lets the app start something by itself once it is open. Without a secret it only opens.
  static func leaveTicket(action: String) throws {
    guard let folder = container,
      let secret = try? String(
        contentsOf: folder.appendingPathComponent("OrvoPrivate/launch-secret"), encoding: .utf8)
    else { return }
    let ticket: [String: Any] = [
      "id": UUID().uuidString,
      "createdAtMs": (Date().timeIntervalSince1970 * 1000).rounded(),
      "action": action,
      "secret": secret,
    ]
    try JSONSerialization.data(withJSONObject: ticket)
      .write(to: folder.appendingPathComponent("OrvoWidgets/launch-ticket.json"), options: .atomic)
  }
}

extension SharedFiles.Snapshot {
  /// The app trusts a link with this key, and the key once.
  func link(to action: String, identity: String? = nil) -> URL? {
    var link = URLComponents()
    link.scheme = "orvo"
    link.host = "control"
    link.path = "/\(action)"
    link.queryItems = [URLQueryItem(name: "key", value: launchKey)]
    if let identity {
      link.queryItems?.append(URLQueryItem(name: "identity", value: identity))
    }
    return link.url
  }
}
