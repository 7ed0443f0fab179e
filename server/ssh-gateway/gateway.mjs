import { createServer } from 'node:http'
import { WebSocketServer } from 'ws'
import { openKnownHosts } from './knownHosts.mjs'
import { openSession } from './session.mjs'

const DISCOVERY_PATH = '/api/ssh-gateway'
const LOCAL_HOSTNAMES = ['localhost', '127.0.0.1', '[::1]']
const MAX_MESSAGE_BYTES = 1024 * 1024
/** TCP keep-alive: ends the sessions of phones that dropped off the network. */
const KEEP_ALIVE = { keepAlive: true, keepAliveInitialDelay: 60_000 }

/**
 * Starts a server that returns its WebSocket URL to pages, and opens an SSH session for each WebSocket. It accepts only
 * pages from this machine and from `origins`; otherwise, any website that the user visits could use it.
 */
export async function openGateway({ host, port, origins = [], knownHostsFile }) {
  const knownHosts = openKnownHosts(knownHostsFile)
  const isAllowed = ({ headers: { origin }, socket }) => {
    if (origin === undefined || !URL.canParse(origin)) return false
    // Pages on other machines may have the origin `localhost`, too. Only connections from this machine have the same
    // address at both ends.
    const isFromThisMachine = socket.remoteAddress === socket.localAddress
    const isLocalPage = isFromThisMachine && LOCAL_HOSTNAMES.includes(new URL(origin).hostname)
    return origins.includes(origin) || isLocalPage
  }

  const server = createServer(KEEP_ALIVE, (request, response) => {
    if (!isAllowed(request)) return response.writeHead(403).end()
    response.setHeader('Access-Control-Allow-Origin', request.headers.origin)
    response.setHeader('Vary', 'Origin')
    if (request.url !== DISCOVERY_PATH) return response.writeHead(404).end()
    if (request.method === 'OPTIONS') {
      const allowed = {
        'Access-Control-Allow-Methods': 'POST',
        'Access-Control-Allow-Headers': 'Content-Type',
        'Access-Control-Allow-Private-Network': 'true',
      }
      return response.writeHead(204, allowed).end()
    }
    if (request.method !== 'POST') return response.writeHead(405).end()
    // Discards the body.
    request.resume()
    response.writeHead(200, { 'Content-Type': 'application/json' })
    // A page that was loaded over HTTPS, through a proxy, may only open secure WebSockets.
    const protocol = request.headers['x-forwarded-proto'] === 'https' ? 'wss' : 'ws'
    response.end(JSON.stringify({ wsUrl: `${protocol}://${request.headers.host}` }))
  })
  const sockets = new WebSocketServer({
    server,
    maxPayload: MAX_MESSAGE_BYTES,
    verifyClient: ({ req }) => isAllowed(req),
  })
  sockets.on('connection', (socket) => openSession(socket, knownHosts))

  await new Promise((resolve, reject) => {
    // `WebSocketServer` also emits the errors of `server`, such as a port that is in use.
    sockets.once('error', reject)
    server.listen(port, host, resolve)
  })
  const close = async () => {
    for (const socket of sockets.clients) socket.terminate()
    sockets.close()
    await new Promise((resolve) => {
      server.close(resolve)
      server.closeAllConnections()
    })
  }
  // In URLs, IPv6 addresses need brackets.
  const urlHost = host.includes(':') ? `[${host}]` : host
  return { url: `ws://${urlHost}:${server.address().port}`, close }
}
