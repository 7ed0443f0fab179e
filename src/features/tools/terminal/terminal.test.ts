import { beforeEach, expect, test, vi } from 'vitest'
import { DEFAULT_TERMINAL_CONFIG, SshEvents } from './sshClient'
import { openTerminal } from './terminal'

const createSshClient = vi.hoisted(() => vi.fn())
vi.mock('./createSshClient', () => ({ createSshClient }))
// Output is not tested here, and never drawn.
vi.stubGlobal('requestAnimationFrame', () => 0)

const GATEWAY = 'ws://127.0.0.1:3001'
const connectionTo = (host: string) => ({ ...DEFAULT_TERMINAL_CONFIG, name: host, host })

function open(ensureGatewayUrl: () => Promise<string>) {
  const terminal = openTerminal({ ensureGatewayUrl } as Parameters<typeof openTerminal>[0])
  return { terminal, readTab: () => terminal.read().tabs[0]! }
}

beforeEach(() => void createSshClient.mockReset())

test.each([
  ['connected', 'quickConnect'],
  ['connected', 'loadConnectionIntoTab'],
  ['connecting', 'applySettings'],
] as const)('no command reaches the old server if the tab was %s before %s', async (status, changeServer) => {
  const client = Object.assign(new SshEvents(), { connect: async () => {}, send: vi.fn(), close: vi.fn() })
  createSshClient.mockReturnValue(client)
  // Only the first search finds the gateway, so that the tab doesn't connect to the new server.
  const endlessSearch = () => new Promise<string>(() => {})
  const { terminal, readTab } = open(vi.fn(endlessSearch).mockResolvedValueOnce(GATEWAY))
  terminal.quickConnect(connectionTo('old'))
  await vi.waitFor(() => expect(readTab().status).toBe('connecting'))
  if (status === 'connected') client.emit('connect')
  expect(readTab()).toMatchObject({ title: 'old', status })

  terminal[changeServer](connectionTo('new'))
  // A late event of the old session.
  client.emit('connect')
  terminal.sendTerminalCommand(readTab().id, 'reboot')
  expect(readTab()).toMatchObject({ title: 'new', status: 'idle' })
  expect(client.close).toHaveBeenCalledOnce()
  expect(client.send).not.toHaveBeenCalled()
})

test('does not connect to a server that is loaded during the gateway search', async () => {
  const { terminal, readTab } = open(async () => GATEWAY)
  terminal.quickConnect(connectionTo('old'))
  terminal.loadConnectionIntoTab(connectionTo('new'))
  // Lets the search end.
  await new Promise((resolve) => setTimeout(resolve))
  expect(readTab()).toMatchObject({ title: 'new', status: 'idle' })
  expect(createSshClient).not.toHaveBeenCalled()
})
