/** The app's own icons, as lines on a 24 by 24 grid. */

const circle = (x: number, y: number, r: number) =>
  `M${x - r} ${y}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0z`

const box = (x: number, y: number, width: number, height: number, r: number) =>
  `M${x + r} ${y}h${width - 2 * r}a${r} ${r} 0 0 1 ${r} ${r}v${height - 2 * r}a${r} ${r} 0 0 1 ${-r} ${r}` +
  `h${2 * r - width}a${r} ${r} 0 0 1 ${-r} ${-r}v${2 * r - height}a${r} ${r} 0 0 1 ${r} ${-r}z`

const ring = circle(12, 12, 9)
const page = 'M13.5 3H7a2 2 0 0 0-2 2v14a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2V8.5zM13.5 3v5.5H19'
const bell = 'M6 9.5a6 6 0 0 1 12 0c0 5 2 6.2 2 7.5H4c0-1.3 2-2.5 2-7.5zM10 20.2a2.2 2.2 0 0 0 4 0'
const clock = `${ring}M12 7v5.3l3.3 2`
const checkedRing = `${ring}M8 12.3l2.8 2.8 5.3-5.8`
const star = 'M12 3.2l2.7 5.6 6.1.8-4.5 4.2 1.1 6.1L12 17l-5.4 2.9 1.1-6.1-4.5-4.2 6.1-.8z'
const openBox = 'M8 9.5H6.5a2 2 0 0 0-2 2v7a2 2 0 0 0 2 2h11a2 2 0 0 0 2-2v-7a2 2 0 0 0-2-2H16'

export const filledGlyphs: Readonly<Record<string, string>> = {
  'star.fill': star,
  'play.fill': 'M7.5 4.8v14.4L19 12z',
  'pause.fill': box(6.5, 5, 3.5, 14, 1) + box(14, 5, 3.5, 14, 1),
}

export const microphone = {
  head: box(9, 2.8, 6, 11.4, 3),
  stand: 'M5.5 11.3a6.5 6.5 0 0 0 13 0M12 17.8v3.4',
}

export const outlineGlyphs: Readonly<Record<string, string>> = {
  'arrow.clockwise': 'M20 12a8 8 0 1 1-2.34-5.66L20 8.7M20 4v4.7h-4.7',
  'arrow.down.circle': `${ring}M12 7.5v9M8.2 12.8 12 16.5l3.8-3.7`,
  'arrow.down.doc': `${page}M12 11.5v5.7M9.5 14.7l2.5 2.5 2.5-2.5`,
  'arrow.up.circle.fill': `${ring}M12 16.5v-9M8.2 11.2 12 7.5l3.8 3.7`,
  'arrow.uturn.backward': 'M8.5 4.5 4 9l4.5 4.5M4 9h10.5a5.25 5.25 0 0 1 0 10.5H9',
  bell,
  'bell.fill': bell,
  'bell.slash':
    'M8.3 4.8A6 6 0 0 1 18 9.5c0 2.2.4 3.7.9 4.8M6.1 8.2 6 9.5c0 5-2 6.2-2 7.5h13M10 20.2a2.2 2.2 0 0 0 4 0M4 4l16 16',
  calendar: `${box(3.5, 5, 17, 15.5, 2.5)}M3.5 10h17M8.2 3v4M15.8 3v4`,
  'camera.fill': `M3 8.7a2 2 0 0 1 2-2h2.7l1.6-2.4h5.4l1.6 2.4H19a2 2 0 0 1 2 2v8.8a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2z${circle(12, 12.9, 3.6)}`,
  checkmark: 'M5 12.7l4.5 4.5L19 7.3',
  'checkmark.circle': checkedRing,
  'checkmark.circle.fill': checkedRing,
  'checkmark.seal':
    'M19.39 8.94A3.5 3.5 0 0 1 19.39 15.06A3.5 3.5 0 0 1 15.06 19.39A3.5 3.5 0 0 1 8.94 19.39A3.5 3.5 0 0 1 4.61 15.06A3.5 3.5 0 0 1 4.61 8.94A3.5 3.5 0 0 1 8.94 4.61A3.5 3.5 0 0 1 15.06 4.61A3.5 3.5 0 0 1 19.39 8.94zM8.3 12.2l2.6 2.6 4.9-5.3',
  'chevron.down': 'M6 9.2l6 6 6-6',
  'chevron.left': 'M14.8 6l-6 6 6 6',
  'chevron.right': 'M9.2 6l6 6-6 6',
  'chevron.up': 'M6 14.8l6-6 6 6',
  circle: ring,
  'circle.fill': ring,
  clock,
  'clock.fill': clock,
  'doc.on.doc': `${box(8.5, 8.5, 12, 12, 2.2)}M15.5 8.5V5.7a2.2 2.2 0 0 0-2.2-2.2H5.7a2.2 2.2 0 0 0-2.2 2.2v7.6a2.2 2.2 0 0 0 2.2 2.2h2.8`,
  'doc.text': `${page}M8.7 12.8h6.6M8.7 16.6h6.6`,
  ellipsis: 'M5.5 12h.01M12 12h.01M18.5 12h.01',
  'ellipsis.circle': `${ring}M8 12h.01M12 12h.01M16 12h.01`,
  'envelope.fill': `${box(3, 5, 18, 14, 2.5)}M3.8 7l8.2 6 8.2-6`,
  'exclamationmark.octagon': 'M8.3 3h7.4L21 8.3v7.4L15.7 21H8.3L3 15.7V8.3zM12 7.8v5M12 16.2h.01',
  'exclamationmark.triangle.fill':
    'M10.3 4.3 2.9 17a2 2 0 0 0 1.7 3h14.8a2 2 0 0 0 1.7-3L13.7 4.3a2 2 0 0 0-3.4 0zM12 9.3v4.2M12 16.7h.01',
  eye: `M2.5 12S6 5.5 12 5.5 21.5 12 21.5 12 18 18.5 12 18.5 2.5 12 2.5 12z${circle(12, 12, 3)}`,
  'eye.slash':
    'M9.9 5.7a9 9 0 0 1 2.1-.2c6 0 9.5 6.5 9.5 6.5a16 16 0 0 1-2.6 3.4M6.3 7.3A15.6 15.6 0 0 0 2.5 12S6 18.5 12 18.5a9 9 0 0 0 4.6-1.3M9.9 9.9a3 3 0 0 0 4.2 4.2M4 4l16 16',
  folder: 'M3 7a2 2 0 0 1 2-2h4.2l2.3 2.5H19a2 2 0 0 1 2 2V17a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2z',
  gearshape: `M18.68 10.27L21.17 10.47L21.17 13.53L18.68 13.73L17.95 15.5L19.57 17.4L17.4 19.57L15.5 17.95L13.73 18.68L13.53 21.17L10.47 21.17L10.27 18.68L8.5 17.95L6.6 19.57L4.43 17.4L6.05 15.5L5.32 13.73L2.83 13.53L2.83 10.47L5.32 10.27L6.05 8.5L4.43 6.6L6.6 4.43L8.5 6.05L10.27 5.32L10.47 2.83L13.53 2.83L13.73 5.32L15.5 6.05L17.4 4.43L19.57 6.6L17.95 8.5z${circle(12, 12, 2.9)}`,
  globe: `${ring}M3 12h18M12 3c2.5 2.5 3.7 5.5 3.7 9s-1.2 6.5-3.7 9c-2.5-2.5-3.7-5.5-3.7-9S9.5 5.5 12 3z`,
  'icloud.and.arrow.up':
    'M8 18H7a4.5 4.5 0 0 1-.7-8.95 6 6 0 0 1 11.6 1.2A3.9 3.9 0 0 1 17.3 18H16M12 20.5v-8.3M9 15l3-3 3 3',
  'info.circle': `${ring}M12 11v5.5M12 7.7h.01`,
  laptopcomputer: `${box(4.5, 5, 15, 10.5, 1.8)}M2.5 19h19`,
  link: 'M10 13.5a4.2 4.2 0 0 0 6 .4l3-3a4.2 4.2 0 0 0-6-6l-1.4 1.4M14 10.5a4.2 4.2 0 0 0-6-.4l-3 3a4.2 4.2 0 0 0 6 6l1.4-1.4',
  magnifyingglass: `${circle(10.5, 10.5, 6.5)}M15.3 15.3l5.2 5.2`,
  'message.fill':
    'M12 4c5 0 9 3.3 9 7.5S17 19 12 19c-1 0-2-.1-2.9-.4l-4.6 1.9 1.2-3.6A7 7 0 0 1 3 11.5C3 7.3 7 4 12 4z',
  'moon.zzz.fill': 'M19.5 14.5A8 8 0 1 1 9.5 4.5a7.07 7.07 0 0 0 10 10zM15 4h4.3L15 9h4.3',
  'paperplane.fill': 'M20.5 3.5 3 10.2l7 3.8 3.8 7zM20.5 3.5 10 14',
  pencil: 'M4 20l1-4.2L16.3 4.5a2 2 0 0 1 2.8 0l.4.4a2 2 0 0 1 0 2.8L8.2 19zM14.2 6.6l3.2 3.2',
  'person.2.fill': `${circle(9, 8.5, 3.5)}M2.5 19.5c.5-3.7 2.9-5.5 6.5-5.5s6 1.8 6.5 5.5M15.5 5.2a3.5 3.5 0 0 1 0 6.6M18 14.5c2 .7 3.2 2.4 3.5 5`,
  'person.badge.plus': `${circle(10, 8, 4)}M2.8 20c.6-3.8 3.3-5.8 7.2-5.8 1 0 2 .1 2.8.4M18 14.5v6M15 17.5h6`,
  'person.crop.circle.badge.plus': `M20.9 10.5a9 9 0 1 0-10.1 10.4${circle(12, 9.8, 3)}M6.4 18.6c1-2.5 2.9-3.8 5.6-3.8M18 14.5V21M14.8 17.8h6.4`,
  'person.fill': `${circle(12, 8, 4)}M4.5 20.3c.6-4 3.5-6 7.5-6s6.9 2 7.5 6`,
  'person.text.rectangle': `${box(2.5, 5, 19, 14, 2.5)}${circle(8, 10.2, 1.9)}M4.9 15.8c.4-1.7 1.5-2.5 3.1-2.5s2.7.8 3.1 2.5M14.3 10h3.9M14.3 14h3.9`,
  'phone.fill':
    'M6.5 3.5h2.8L11 7.8 8.8 9.4a12 12 0 0 0 5.8 5.8l1.6-2.2 4.3 1.7v2.8a3 3 0 0 1-3 3c-7.2 0-14-6.8-14-14a3 3 0 0 1 3-3z',
  photo: `${box(3, 4.5, 18, 15, 2.5)}${circle(8.5, 9.5, 1.6)}M3.6 17.4l4.9-4.6 3.4 3 4.1-4.1 4.6 4.4`,
  plus: 'M12 5v14M5 12h14',
  qrcode: `${box(4, 4, 6, 6, 1)}${box(14, 4, 6, 6, 1)}${box(4, 14, 6, 6, 1)}M14 14h2.6v2.6M20 14v2.4M14 20h1.6M19.9 20h.01`,
  'qrcode.viewfinder': `M3.5 8V5.5a2 2 0 0 1 2-2H8M16 3.5h2.5a2 2 0 0 1 2 2V8M20.5 16v2.5a2 2 0 0 1-2 2H16M8 20.5H5.5a2 2 0 0 1-2-2V16${box(7.5, 7.5, 3.4, 3.4, 0.5)}${box(13.1, 7.5, 3.4, 3.4, 0.5)}${box(7.5, 13.1, 3.4, 3.4, 0.5)}M13.4 13.4h.01M16.4 16.4h.01`,
  'questionmark.circle': `${ring}M9.3 9.4a2.8 2.8 0 0 1 5.4.9c0 1.8-2.7 2.2-2.7 3.9M12 17h.01`,
  'rectangle.on.rectangle': `${box(7.5, 8.5, 13.5, 10.5, 2)}M17 8.5V7a2 2 0 0 0-2-2H5a2 2 0 0 0-2 2v6.5a2 2 0 0 0 2 2h2.5`,
  'sidebar.left': `${box(3, 4.5, 18, 15, 2.5)}M9.5 4.5v15`,
  square: box(4, 4, 16, 16, 3),
  'square.and.arrow.down': `${openBox}M12 3v12.2M8.5 11.7l3.5 3.5 3.5-3.5`,
  'square.and.arrow.up': `${openBox}M12 15.2V3M8.5 6.5 12 3l3.5 3.5`,
  star,
  'stop.fill': box(6, 6, 12, 12, 2),
  'sun.max.fill': `${circle(12, 12, 4)}M12 2.8v2M12 19.2v2M2.8 12h2M19.2 12h2M5.5 5.5l1.4 1.4M17.1 17.1l1.4 1.4M5.5 18.5l1.4-1.4M17.1 6.9l1.4-1.4`,
  'text.quote': 'M4 5v14M8.5 7H20M8.5 12H20M8.5 17h7',
  trash:
    'M4 6.5h16M9 6.5V5a1.5 1.5 0 0 1 1.5-1.5h3A1.5 1.5 0 0 1 15 5v1.5M6 6.5l.8 12a2 2 0 0 0 2 1.9h6.4a2 2 0 0 0 2-1.9l.8-12M10 10.5v6M14 10.5v6',
  'tray.and.arrow.up':
    'M3.5 14v4A2.5 2.5 0 0 0 6 20.5h12a2.5 2.5 0 0 0 2.5-2.5v-4H16a4 3 0 0 1-8 0zM12 12.5V3.5M8.5 7 12 3.5 15.5 7',
  'wallet.pass': `${box(5, 3, 14, 18, 2.5)}M5 8h14M5 13h3.8a3.2 3.2 0 0 0 6.4 0H19`,
  waveform: 'M4 10.5v3M8 7v10M12 4v16M16 8v8M20 10.5v3',
  xmark: 'M6 6l12 12M18 6 6 18',
}
