// Opens Orvo in the browser on sample data, without sign-in. Build settings given from outside win.
import { spawn } from 'node:child_process'

import { installPackages, root } from './setUp.mjs'

installPackages()
const expo = spawn(
  process.execPath,
  ['node_modules/expo/bin/cli', 'start', '--web', ...process.argv.slice(2)],
  {
    cwd: root,
    stdio: 'inherit',
    env: {
      PUBLIC_ORVO_API_MODE: 'mock',
      EXPO_OFFLINE: '1',
      EXPO_NO_TELEMETRY: '1',
      ...process.env,
    },
  },
)
expo.on('exit', (code) => process.exit(code ?? 0))
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => expo.kill(signal))
