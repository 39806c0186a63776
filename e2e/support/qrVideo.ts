import { writeFileSync } from 'node:fs'

import QRCode from 'qrcode'

const WIDTH = 640
const HEIGHT = 480
const QUIET_MARGIN = 60

/** Writes a film that shows one QR code, for Chromium to take as its camera. */
export function filmQrCode(text: string, file: string): string {
  const { data, size } = QRCode.create(text, { errorCorrectionLevel: 'M' }).modules
  const module = Math.floor((HEIGHT - 2 * QUIET_MARGIN) / size)
  const left = (WIDTH - module * size) / 2
  const top = (HEIGHT - module * size) / 2

  const brightness = Buffer.alloc(WIDTH * HEIGHT, 235)
  for (let y = 0; y < module * size; y += 1) {
    for (let x = 0; x < module * size; x += 1) {
      const isDark = data[Math.floor(y / module) * size + Math.floor(x / module)]
      if (isDark) brightness[Math.floor(top + y) * WIDTH + Math.floor(left + x)] = 16
    }
  }
  const noColour = Buffer.alloc((WIDTH * HEIGHT) / 2, 128)
  const picture = Buffer.concat([Buffer.from('FRAME\n'), brightness, noColour])
  const header = Buffer.from(`YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420jpeg\n`)
  writeFileSync(file, Buffer.concat([header, picture, picture]))
  return file
}
