import { createReadStream } from 'node:fs'
import { readFile, stat } from 'node:fs/promises'
import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import path from 'node:path'

import { WebSocketServer } from 'ws'

import { withIdentityClient } from '../../scripts/webPage'

export type BuildSettings = {
  apiMode?: string
  convexUrl?: string
  clerkPublishableKey?: string
  sentryDsn?: string
}

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
}

const BUILT_SETTINGS = String.raw`\"orvo\":{\"apiMode\":\"mock\"}`

/**
 * Serves one exported bundle as a single page. All stories share one bundle made for sample data; other
 * build settings are written into page and script on their way out, just where the build writes them.
 */
export async function serve(bundle: string, settings: BuildSettings = { apiMode: 'mock' }) {
  const folder = path.resolve(__dirname, '../../build', bundle)
  const wanted = JSON.stringify(JSON.stringify(settings)).slice(1, -1)
  const scripts = new Map<string, string>()

  async function scriptAt(file: string): Promise<string> {
    const known = scripts.get(file)
    if (known !== undefined) return known
    const text = (await readFile(file, 'utf8')).replaceAll(
      BUILT_SETTINGS,
      String.raw`\"orvo\":` + wanted,
    )
    scripts.set(file, text)
    return text
  }

  const server: Server = createServer((request, response) => {
    const asked = decodeURIComponent(new URL(request.url ?? '/', 'http://localhost').pathname)
    const file = path.join(folder, path.normalize(asked))
    void stat(file)
      .then((found) => (found.isFile() ? file : path.join(folder, 'index.html')))
      .catch(() => (path.extname(file) ? null : path.join(folder, 'index.html')))
      .then(async (found) => {
        if (!found) return response.writeHead(404).end()
        response.setHeader('content-type', TYPES[path.extname(found)] ?? 'application/octet-stream')
        if (found.endsWith('.js')) return response.end(await scriptAt(found))
        if (found.endsWith('.html')) {
          const page = await readFile(found, 'utf8')
          return response.end(withIdentityClient(page, settings.clerkPublishableKey))
        }
        return createReadStream(found).pipe(response)
      })
      .catch((error: unknown) => response.writeHead(500).end(String(error)))
  })
  // A development bundle keeps a line to its packager, and loads itself again when nobody answers.
  const packager = new WebSocketServer({ server })
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    close: async () => {
      for (const line of packager.clients) line.terminate()
      server.closeAllConnections()
      await new Promise((resolve) => server.close(resolve))
    },
  }
}
