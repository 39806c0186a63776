// A browser draws these itself, sooner than through the phone's component for each line.
export const Svg = 'svg'
export const Path = 'path'
export const Circle = 'circle'
