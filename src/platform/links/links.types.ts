/** Rejects when nothing on the device can open the address. On the web call it in the press itself. */
export type OpenLink = (url: string) => Promise<void>
/** Opens the system's settings page of this app; the web has none and rejects. */
export type OpenAppSettings = () => Promise<void>

/**
 * A place for a link that is still being asked for. Call it in the press itself: a browser opens no tab
 * later. `open` rejects when nothing can open the address.
 */
export type ReserveLink = () => { open: OpenLink; cancel: () => void }
