import { createServer, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'

import { WebSocketServer } from 'ws'

/** Who is asking, as the token says, and none without a token. */
export type Viewer = { userId: string } | null
export type ServerFunction = (args: any, viewer: Viewer) => unknown

/** What a function throws to refuse a call in the backend's own terms. */
export class Refusal extends Error {
  constructor(
    readonly data: { code: string; message?: string; [field: string]: unknown },
    readonly requestId = 'req_test',
  ) {
    super(data.code)
  }
}

export type ServerSocket = {
  send: (text: string) => void
  close: () => void
}

type Version = { querySet: number; identity: number; ts: bigint }
type Subscription = { queryId: number; udfPath: string; args: unknown[]; last?: string }
type Outcome = { value: unknown } | { errorMessage: string; errorData?: unknown }

/**
 * A backend for tests that speaks the sync protocol of the real client: it takes tokens, answers and
 * pushes queries, runs mutations and actions, refuses, hangs up and comes back.
 */
export class ConvexServer {
  /** Every call and every new subscription so far, as "path" in the order of arrival. */
  readonly calls: string[] = []
  /** Reads the user out of a token, or throws to refuse it. */
  checkToken: (token: string) => Viewer = viewerOfToken

  private ts = 1n
  private readonly sessions = new Set<Session>()

  /** `functions` holds queries, mutations and actions by path; change it as the story goes on. */
  constructor(readonly functions: Record<string, ServerFunction>) {}

  /** Takes a connection. Feed it every text that the client sends, and tell it when the client left. */
  connect(socket: ServerSocket) {
    const session = new Session(this, socket)
    this.sessions.add(session)
    return {
      receive: (text: string) => session.receive(JSON.parse(text)),
      closed: () => {
        session.end()
        this.sessions.delete(session)
      },
    }
  }

  /** Runs every subscribed query again and pushes what is new. Mutations and actions do this by themselves. */
  async changed(): Promise<void> {
    this.ts += 1n
    await Promise.all([...this.sessions].map((session) => session.push()))
  }

  hangUp(): void {
    for (const session of [...this.sessions]) session.hangUp()
    this.sessions.clear()
  }

  get now(): bigint {
    return this.ts
  }

  async run(path: string, args: unknown, viewer: Viewer): Promise<Outcome> {
    try {
      const handler = this.functions[path]
      if (!handler) throw new Error(`Could not find public function for '${path}'`)
      return { value: (await handler(args, viewer)) ?? null }
    } catch (thrown) {
      if (thrown instanceof Refusal) {
        return {
          errorMessage: `[Request ID: ${thrown.requestId}] Server Error`,
          errorData: { message: '', errorName: 'OrvoError', ...thrown.data },
        }
      }
      return { errorMessage: '[Request ID: req_fault] Server Error' }
    }
  }
}

class Session {
  private version: Version = { querySet: 0, identity: 0, ts: 0n }
  private viewer: Viewer = null
  private readonly queries = new Map<number, Subscription>()
  /** Transitions build on one another, so they leave one by one. */
  private turn: Promise<void> = Promise.resolve()
  private open = true
  // The client takes a minute of silence for a dead line.
  private readonly pings = setInterval(() => this.send({ type: 'Ping' }), 15_000)

  constructor(
    private readonly server: ConvexServer,
    private readonly socket: ServerSocket,
  ) {}

  receive(message: any): void {
    switch (message.type) {
      case 'Authenticate':
        void this.inTurn(() => this.authenticate(message))
        break
      case 'ModifyQuerySet':
        void this.inTurn(() => this.modifyQuerySet(message))
        break
      case 'Mutation':
      case 'Action':
        void this.call(message)
        break
    }
  }

  push(): Promise<void> {
    return this.inTurn(() => this.transition({}))
  }

  hangUp(): void {
    this.end()
    this.socket.close()
  }

  end(): void {
    this.open = false
    clearInterval(this.pings)
  }

  private inTurn(work: () => Promise<void>): Promise<void> {
    this.turn = this.turn.then(work)
    return this.turn
  }

  private send(message: object): void {
    if (this.open) this.socket.send(JSON.stringify(message))
  }

  private async authenticate(message: any): Promise<void> {
    try {
      this.viewer = message.tokenType === 'User' ? this.server.checkToken(message.value) : null
    } catch (refused) {
      this.send({
        type: 'AuthError',
        error: String(refused),
        baseVersion: message.baseVersion,
        authUpdateAttempted: true,
      })
      return
    }
    await this.transition({ identity: message.baseVersion + 1 })
  }

  private async modifyQuerySet(message: any): Promise<void> {
    const removed: object[] = []
    for (const change of message.modifications) {
      if (change.type === 'Add') {
        this.server.calls.push(change.udfPath)
        this.queries.set(change.queryId, change)
      } else {
        this.queries.delete(change.queryId)
        removed.push({ type: 'QueryRemoved', queryId: change.queryId })
      }
    }
    await this.transition({ querySet: message.newVersion }, removed)
  }

  private async transition(step: Partial<Version>, removed: object[] = []): Promise<void> {
    const ts = this.server.now
    const updates = await Promise.all([...this.queries.values()].map((query) => this.answer(query)))
    const start = this.version
    this.version = { ...start, ts, ...step }
    this.send({
      type: 'Transition',
      startVersion: encoded(start),
      endVersion: encoded(this.version),
      modifications: [...removed, ...updates.flat()],
    })
  }

  /** The new answer of a query, or nothing when the client has it already. */
  private async answer(query: Subscription): Promise<object[]> {
    const outcome = await this.server.run(query.udfPath, query.args[0], this.viewer)
    const text = JSON.stringify(outcome)
    if (text === query.last) return []
    query.last = text
    const type = 'value' in outcome ? 'QueryUpdated' : 'QueryFailed'
    return [{ type, queryId: query.queryId, logLines: [], journal: null, ...outcome }]
  }

  private async call(message: any): Promise<void> {
    this.server.calls.push(message.udfPath)
    const outcome = await this.server.run(message.udfPath, message.args[0], this.viewer)
    const response = { type: `${message.type}Response`, requestId: message.requestId, logLines: [] }
    if ('errorMessage' in outcome) {
      const { errorMessage: result, errorData } = outcome
      this.send({ ...response, success: false, result, errorData })
      return
    }
    // The client holds the reply of a mutation back until its queries have caught up with it.
    const changed = this.server.changed()
    this.send({
      ...response,
      success: true,
      result: outcome.value,
      ts: encodedTime(this.server.now),
    })
    await changed
  }
}

const encoded = ({ ts, ...version }: Version) => ({ ...version, ts: encodedTime(ts) })

function encodedTime(ts: bigint): string {
  const bytes = Buffer.alloc(8)
  bytes.writeBigUInt64LE(ts)
  return bytes.toString('base64')
}

function viewerOfToken(token: string): Viewer {
  const claims = JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString())
  return { userId: claims.sub }
}

let tokensMade = 0

/** An unsigned token for `checkToken`. Each one differs, as those of a real identity service do. */
export function tokenFor(userId: string): string {
  const issuedAt = Math.floor(Date.now() / 1000)
  const part = (content: object) => Buffer.from(JSON.stringify(content)).toString('base64url')
  const claims = { sub: userId, iat: issuedAt, exp: issuedAt + 3600, jti: String(++tokensMade) }
  return `${part({ alg: 'none' })}.${part(claims)}.unsigned`
}

/** Puts the server on a port of this machine. `stop` ends it; the same port can be taken again. */
export async function listen(
  server: ConvexServer,
  port = 0,
): Promise<{ url: string; port: number; stop: () => Promise<void> }> {
  const http: Server = createServer()
  const sockets = new WebSocketServer({ server: http })
  sockets.on('connection', (socket) => {
    const connection = server.connect({
      send: (text) => socket.send(text),
      close: () => socket.terminate(),
    })
    socket.on('message', (data) => connection.receive(String(data)))
    socket.on('close', connection.closed)
  })
  await new Promise<void>((resolve) => http.listen(port, '127.0.0.1', resolve))
  const taken = (http.address() as AddressInfo).port

  return {
    url: `http://127.0.0.1:${taken}`,
    port: taken,
    stop: async () => {
      server.hangUp()
      sockets.close()
      await new Promise((resolve) => http.close(resolve))
    },
  }
}
