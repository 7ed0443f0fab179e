import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { request } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { type Connection, Server, utils } from 'ssh2'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { WebSocket } from 'ws'
import { GatewaySshClient } from '@/features/tools/terminal/gatewaySshClient'
import { openGateway } from './gateway.mjs'

const PAGE = 'http://localhost:4173'
const PASSWORD = 'a-secret-password'

/** Sends the `Origin` header, as browsers do. */
class PageSocket extends WebSocket {
  constructor(url: string) {
    super(url, { origin: PAGE })
  }
}
vi.stubGlobal('WebSocket', PageSocket)

let folder: string
let gateway: Awaited<ReturnType<typeof openGateway>>
const cleanups: (() => unknown)[] = []
const logged = (['log', 'info', 'warn', 'error'] as const).map((name) => vi.spyOn(console, name))

beforeEach(async () => {
  folder = mkdtempSync(join(tmpdir(), 'ssh-gateway-'))
  gateway = await openGateway({ host: '127.0.0.1', port: 0, knownHostsFile: join(folder, 'known.json') })
  cleanups.push(gateway.close)
})

afterEach(async () => {
  for (const cleanUp of cleanups.splice(0).reverse()) await cleanUp()
  rmSync(folder, { recursive: true })
})

/** An SSH server that sends a greeting and echoes each line, split in the middle of a character. */
async function openSshServer(port = 0) {
  // Not ed25519: one in 256 of these keys is generated a byte too short.
  const { private: key } = utils.generateKeyPairSync('ecdsa', { bits: 256 })
  const logins: string[] = []
  const connections = new Set<Connection>()
  const server = new Server({ hostKeys: [key] }, (connection) => {
    connections.add(connection)
    connection.on('error', () => {})
    connection.on('authentication', (attempt) => {
      if (attempt.method !== 'password') return attempt.reject(['password'])
      logins.push(attempt.password)
      if (attempt.password === PASSWORD) attempt.accept()
      else attempt.reject(['password'])
    })
    connection.on('session', (accept) => {
      const session = accept()
      session.on('pty', (acceptTerminal) => acceptTerminal())
      session.on('shell', (acceptShell) => {
        const shell = acceptShell()
        shell.write('你好\r\n')
        shell.on('data', (line: Buffer) => {
          if (line.toString() === 'exit\n') return shell.end()
          const answer = Buffer.from(`收到${JSON.stringify(line.toString())}\r\n`)
          // Each character has three bytes.
          shell.write(answer.subarray(0, 4))
          setTimeout(() => shell.write(answer.subarray(4)), 20)
        })
      })
    })
  })
  await new Promise<void>((resolve) => server.listen(port, '127.0.0.1', resolve))
  const close = () => {
    for (const connection of connections) connection.end()
    return new Promise((resolve) => server.close(resolve))
  }
  cleanups.push(close)
  return { port: (server.address() as AddressInfo).port, logins, connections, close }
}

async function connect(port: number, password = PASSWORD) {
  const client = new GatewaySshClient(gateway.url)
  const session = { client, output: '', isClosed: false }
  client.on('data', (text) => {
    session.output += text
  })
  client.on('close', () => {
    session.isClosed = true
  })
  await client.connect({ name: '', host: '127.0.0.1', port, username: 'me', password, privateKey: '' })
  return session
}

const waitFor = (check: () => void) => vi.waitFor(check, 5000)

/** Connects to a server that isn't trusted yet, and confirms its fingerprint. */
async function logIn(port: number) {
  const session = await connect(port)
  await waitFor(() => expect(session.output).toContain('yes'))
  session.client.send('yes')
  await waitFor(() => expect(session.output).toContain('你好'))
  return session
}

test('logs in to an unknown server only after "yes", and never sends an earlier command', async () => {
  const server = await openSshServer()
  const session = await connect(server.port)
  session.client.send('too early')
  await waitFor(() => expect(session.output).toMatch(/SHA256:[\w+/]{43}\r\n.*yes/))
  expect(session.output).toContain('命令未发送')
  expect(server.logins).toEqual([])
  session.client.send('yes')
  await waitFor(() => expect(session.output).toContain('你好'))
  session.client.send('echo 1')
  await waitFor(() => expect(session.output).toContain('收到"echo 1\\n"'))
  expect(session.output).not.toContain('收到"too early')
})

test('logs in to a known server at once, but never if its key has changed', async () => {
  const server = await openSshServer()
  await logIn(server.port)
  const second = await connect(server.port)
  await waitFor(() => expect(second.output).toBe('你好\r\n'))
  await server.close()

  const impostor = await openSshServer(server.port)
  const third = await connect(server.port)
  await waitFor(() => expect(third.isClosed).toBe(true))
  expect(third.output).toContain(join(folder, 'known.json'))
  expect(impostor.logins).toEqual([])
})

test('neither saves nor logs the password', async () => {
  const server = await openSshServer()
  await logIn(server.port)
  expect(server.logins).toEqual([PASSWORD])
  expect(readFileSync(join(folder, 'known.json'), 'utf8')).not.toContain(PASSWORD)
  expect(JSON.stringify(logged.map((spy) => spy.mock.calls))).not.toContain(PASSWORD)
})

test('closes the session when the shell exits, and when the server disconnects', async () => {
  const server = await openSshServer()
  const first = await logIn(server.port)
  first.client.send('exit')
  await waitFor(() => expect(first.isClosed).toBe(true))

  const second = await connect(server.port)
  await waitFor(() => expect(second.output).toContain('你好'))
  await server.close()
  await waitFor(() => expect(second.isClosed).toBe(true))
})

test('closes the session and says why after a "no", a wrong password, or a failed connection', async () => {
  const server = await openSshServer()
  const declined = await connect(server.port)
  await waitFor(() => expect(declined.output).toContain('yes'))
  declined.client.send('no')
  await waitFor(() => expect(declined.isClosed).toBe(true))
  expect(declined.output).toContain('已取消，没有发送登录信息。')
  expect(server.logins).toEqual([])

  const wrong = await connect(server.port, 'wrong')
  await waitFor(() => expect(wrong.output).toContain('yes'))
  wrong.client.send('yes')
  await waitFor(() => expect(wrong.isClosed).toBe(true))
  expect(wrong.output).toContain('连接失败：用户名、密码或私钥不对。')

  await server.close()
  const dead = await connect(server.port)
  await waitFor(() => expect(dead.isClosed).toBe(true))
  expect(dead.output).toContain('连接失败')
})

test('ends the SSH session when the page disconnects', async () => {
  const server = await openSshServer()
  const session = await logIn(server.port)
  const ended = new Promise((resolve) => [...server.connections].at(-1)?.on('close', () => resolve('ended')))
  session.client.close()
  expect(await ended).toBe('ended')
})

const getDiscoveryUrl = () => `${gateway.url.replace('ws', 'http')}/api/ssh-gateway`
const discover = (origin: string, headers = {}) =>
  fetch(getDiscoveryUrl(), { method: 'POST', headers: { origin, ...headers } })

test('returns a secure WebSocket URL to pages behind an HTTPS proxy', async () => {
  const response = await discover(PAGE, { 'x-forwarded-proto': 'https' })
  expect(await response.json()).toEqual({ wsUrl: gateway.url.replace('ws', 'wss') })
})

test('accepts requests and WebSockets only from pages of this machine', async () => {
  expect(await (await discover(PAGE)).json()).toEqual({ wsUrl: gateway.url })
  for (const origin of ['https://elsewhere.example', 'http://localhost.elsewhere.example', 'null'])
    expect((await discover(origin)).status).toBe(403)
  const stranger = new WebSocket(gateway.url, { origin: 'https://elsewhere.example' })
  await expect(new Promise((_, reject) => stranger.on('error', reject))).rejects.toThrow('401')
})

// Only Linux can connect from 127.0.0.2 without configuration.
test.runIf(process.platform === 'linux')('rejects other machines, even if their origin is localhost', async () => {
  const getStatusFrom = (localAddress: string) =>
    new Promise((resolve, reject) => {
      const outgoing = request(getDiscoveryUrl(), { method: 'POST', headers: { origin: PAGE }, localAddress })
      outgoing.on('response', ({ statusCode }) => resolve(statusCode)).on('error', reject)
      outgoing.end()
    })
  expect([await getStatusFrom('127.0.0.1'), await getStatusFrom('127.0.0.2')]).toEqual([200, 403])
})
