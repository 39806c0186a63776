export type IconProps = {
  name: string
  size?: number
  color: string
  /** Shown where neither the app nor the phone has such a glyph. */
  fallback?: string
}
