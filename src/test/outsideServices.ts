/**
 * A local server that simulates the Steam services and the music host, so that no test uses the internet. The first
 * part of a path is the behaviour ("answers", "silent", or a status such as "500"), the second the service.
 */

import { createServer, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  interface ProvidedContext {
    outsideServices: string
  }
}

/** In the format of the price service, whose short names `steamGames.ts` explains. */
const GAMES = [
  { id: 367520, n: '空洞骑士', ne: 'Hollow Knight', cp: 24, op: 48, d: 50, h: 66, r: 97.2, li: 4, lp: 9.5 },
  { id: 646570, n: '杀戮尖塔', ne: 'Slay the Spire', cp: 80, op: 80, d: 0, h: 75, r: 97.5, li: -1, lp: 80 },
].map((game) => ({ ...game, ap: [0, ['¥ 30', 30], 0, 0, ['$ 1.32', 9.5]] }))

const toDetails = (id: number) => ({
  success: true,
  data: {
    name: GAMES.find((game) => game.id === id)?.n ?? `游戏 ${id}`,
    price_overview: { final: 4200, initial: 8400, discount_percent: 50 },
    genres: [{ description: '独立' }, { description: '动作' }],
    categories: [{ description: '单人' }],
    developers: ['Team Cherry'],
    publishers: ['Team Cherry'],
    short_description: '一座地下王国。',
  },
})

type Reply = { status?: number; body: unknown }
type Service = (path: string, query: URLSearchParams) => Reply

const readIds = (query: URLSearchParams, name: string) => (query.get(name) ?? '').split(',').map(Number)

const SERVICES: Readonly<Record<string, Service>> = {
  prices(path, query) {
    if (path === '/v1/steam/info') {
      const ids = readIds(query, 'ids')
      return { body: { data: GAMES.filter(({ id }) => ids.includes(id)) } }
    }
    const text = query.get('q') ?? ''
    return { body: { data: GAMES.filter(({ n, ne }) => n.includes(text) || ne.includes(text)) } }
  },
  /** Rejects requests for the details of several games, as Steam does. */
  store(path, query) {
    if (path === '/dynamicstore/userdata/') return { body: { rgOwnedApps: [367520, 646570], rgWishlist: [1030300] } }
    const ids = readIds(query, 'appids')
    if (ids.length > 1) return { status: 400, body: null }
    return { body: Object.fromEntries(ids.map((id) => [id, toDetails(id)])) }
  },
  spy: (_, query) => ({
    body: {
      367520: {
        appid: 367520,
        name: 'Hollow Knight',
        developer: query.get('dev'),
        publisher: 'Team Cherry',
        owners: '5,000,000 .. 10,000,000',
        genre: 'Action, Indie',
        price: '1499',
      },
    },
  }),
}

/** As large as Steam's small cover images. */
const PICTURE = '<svg xmlns="http://www.w3.org/2000/svg" width="184" height="69"/>'

/** A WAV file with one second of silence. */
function createSilence(): Buffer {
  /** Samples of one byte per second. */
  const rate = 8000
  // The dots stand for the sizes and rates below.
  const header = Buffer.from('RIFF....WAVEfmt \x10\0\0\0\x01\0\x01\0........\x01\0\x08\0data....', 'latin1')
  header.writeUInt32LE(header.length + rate - 8, 4)
  header.writeUInt32LE(rate, 24)
  header.writeUInt32LE(rate, 28)
  header.writeUInt32LE(rate, 40)
  return Buffer.concat([header, Buffer.alloc(rate, 0x80)])
}

/** The music host can also send an empty file ("nothing"), a web page ("page"), or half a file ("half"). */
function sendMusic(behaviour: string, response: ServerResponse) {
  const sound = createSilence()
  if (behaviour === 'half') {
    response.writeHead(200, { 'Content-Type': 'audio/wav', 'Content-Length': sound.length })
    response.write(sound.subarray(0, sound.length / 2))
    // The first half must have arrived before the connection breaks.
    setTimeout(() => response.destroy(), 50)
    return
  }
  const body = { answers: sound, page: '<!doctype html><title>登录</title>', nothing: '' }[behaviour]
  const status = body === undefined ? Number(behaviour) : 200
  response.writeHead(status, { 'Content-Type': 'audio/wav' }).end(body)
}

function getReply(behaviour: string, service: string, path: string, query: URLSearchParams): Reply {
  // `NaN` for "answers".
  const errorStatus = Number(behaviour)
  if (errorStatus) return { status: errorStatus, body: null }
  return SERVICES[service]?.(path, query) ?? { status: 404, body: null }
}

function reply(url: URL, response: ServerResponse) {
  const [, behaviour = '', service = '', ...rest] = url.pathname.split('/')
  if (behaviour === 'silent') return
  response.setHeader('Access-Control-Allow-Origin', '*')
  if (service === 'music') return sendMusic(behaviour, response)
  if (service === 'pictures') {
    response.setHeader('Content-Type', 'image/svg+xml').end(PICTURE)
    return
  }
  const { status = 200, body } = getReply(behaviour, service, `/${rest.join('/')}`, url.searchParams)
  response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body))
}

export async function setup(project: TestProject) {
  const server = createServer((request, response) => reply(new URL(request.url ?? '/', 'http://localhost'), response))
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  project.provide('outsideServices', `http://127.0.0.1:${(server.address() as AddressInfo).port}`)
  return () => {
    server.closeAllConnections()
    server.close()
  }
}
