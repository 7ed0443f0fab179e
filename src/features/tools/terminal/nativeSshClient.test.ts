import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import type { SshPlugin } from '@/platform/sshPlugin'
import { knownHosts } from './hostKeys'
import { NativeSshClient } from './nativeSshClient'
import { DEFAULT_TERMINAL_CONFIG } from './sshClient'

const phone = vi.hoisted(() => ({ plugin: {} as Record<string, unknown>, confirmDialog: vi.fn() }))
vi.mock('@/platform/shell', () => ({ shellPlugin: () => phone.plugin }))
vi.mock('@/ui/notices', () => ({ confirmDialog: phone.confirmDialog }))

const SERVER = { ...DEFAULT_TERMINAL_CONFIG, host: 'srv', username: 'me', password: 'a-secret' }
const logged = (['log', 'error'] as const).map((name) => vi.spyOn(console, name).mockImplementation(() => {}))

/** The calls of the plugin's methods, in their order. */
let calls: [name: string, options: unknown][]
/** Calls the listener that the client has passed to `startShell`. */
let sendOutput: Parameters<SshPlugin['startShell']>[1]

beforeEach(() => {
  resetStoreForTests()
  calls = []
  phone.confirmDialog.mockReset()
  const results = { getHostKey: { hostKey: 'SHA256:a' }, startSessionByPasswd: { session: 7 }, newChannel: { id: 8 } }
  const otherNames = ['startSessionByKey', 'startShell', 'writeToChannel', 'closeChannel']
  phone.plugin = Object.fromEntries(
    [...otherNames, ...Object.keys(results)].map((name) => [
      name,
      async (options: unknown, onOutput: typeof sendOutput) => {
        calls.push([name, options])
        if (onOutput) sendOutput = onOutput
        return results[name as keyof typeof results]
      },
    ]),
  )
})
afterEach(() => void vi.useRealTimers())

const calledNames = () => calls.map(([name]) => name)

function recordEvents(client: NativeSshClient) {
  const events: unknown[] = []
  for (const event of ['connect', 'data', 'error', 'close'] as const)
    client.on(event, (value) => events.push(value === undefined ? event : [event, value]))
  return events
}

test('connects to a trusted server, receives output, and sends commands and keep-alives until it closes', async () => {
  vi.useFakeTimers()
  phone.confirmDialog.mockResolvedValue(true)
  const client = new NativeSshClient()
  const events = recordEvents(client)
  await client.connect(SERVER)
  expect(phone.confirmDialog.mock.calls[0]![0].text).toContain('SHA256:a')
  expect(knownHosts.read()).toEqual({ 'srv:22': 'SHA256:a' })
  sendOutput('to')
  sendOutput({ data: 'tal' })
  sendOutput('')
  await client.send('ls')
  await vi.advanceTimersByTimeAsync(20_000)
  await client.close()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(events).toEqual(['connect', ['data', 'to'], ['data', 'tal'], 'close'])
  const login = { address: 'srv', port: 22, username: 'me', hostKey: 'SHA256:a', password: 'a-secret' }
  expect(calls).toEqual([
    ['getHostKey', { address: 'srv', port: 22 }],
    ['startSessionByPasswd', login],
    ['newChannel', { session: 7 }],
    ['startShell', { channel: 8 }],
    ['writeToChannel', { channel: 8, s: 'ls' }],
    ['writeToChannel', { channel: 8, s: '\0' }],
    ['closeChannel', { channel: 8 }],
  ])
})

test('never logs the password', async () => {
  phone.confirmDialog.mockResolvedValue(true)
  await new NativeSshClient().connect(SERVER)
  const messages = JSON.stringify(logged.map((spy) => spy.mock.calls))
  expect(messages).toContain('srv')
  expect(messages).not.toContain('a-secret')
})

test('connects to a known server without asking, and sends a private key without the password', async () => {
  await knownHosts.write({ 'srv:22': 'SHA256:a' })
  await new NativeSshClient().connect({ ...SERVER, privateKey: 'KEY' })
  expect(phone.confirmDialog).not.toHaveBeenCalled()
  expect(calls[1]).toEqual([
    'startSessionByKey',
    { address: 'srv', port: 22, username: 'me', hostKey: 'SHA256:a', tag: 'KEY' },
  ])
})

test('sends no login if the user rejects a changed fingerprint, or if it cannot be read', async () => {
  await knownHosts.write({ 'srv:22': 'SHA256:b' })
  phone.confirmDialog.mockResolvedValue(false)
  await expect(new NativeSshClient().connect(SERVER)).rejects.toThrow('没有发送登录信息')
  expect(phone.confirmDialog.mock.calls[0]![0].title).toBe('服务器的指纹变了')
  phone.plugin.getHostKey = () => Promise.reject(new Error('timeout'))
  await expect(new NativeSshClient().connect(SERVER)).rejects.toThrow('timeout')
  expect([calledNames(), knownHosts.read()]).toEqual([['getHostKey'], { 'srv:22': 'SHA256:b' }])
})

test('asks once per host if the shell cannot read fingerprints', async () => {
  phone.plugin.getHostKey = () => Promise.reject(Object.assign(new Error('not implemented'), { code: 'UNIMPLEMENTED' }))
  phone.confirmDialog.mockResolvedValue(true)
  for (const host of ['srv', 'srv', 'other']) await new NativeSshClient().connect({ ...SERVER, host })
  expect(phone.confirmDialog).toHaveBeenCalledTimes(2)
})

test('keeps a trusted fingerprint if the shell cannot read it later', async () => {
  await knownHosts.write({ 'srv:22': 'SHA256:a' })
  phone.plugin.getHostKey = () => Promise.reject(Object.assign(new Error('not implemented'), { code: 'UNIMPLEMENTED' }))
  phone.confirmDialog.mockResolvedValue(true)
  await new NativeSshClient().connect(SERVER)
  expect(phone.confirmDialog).toHaveBeenCalledOnce()
  expect(knownHosts.read()).toEqual({ 'srv:22': 'SHA256:a' })
})

test('asks nothing if it is closed while it reads the fingerprint', async () => {
  const client = new NativeSshClient()
  const connecting = client.connect(SERVER)
  void client.close()
  await expect(connecting).rejects.toThrow('取消')
  expect(phone.confirmDialog).not.toHaveBeenCalled()
})

test('sends no login if it is closed while the user checks the fingerprint', async () => {
  const client = new NativeSshClient()
  phone.confirmDialog.mockImplementation(async () => {
    await client.close()
    return true
  })
  await expect(client.connect(SERVER)).rejects.toThrow('取消')
  expect(calledNames()).toEqual(['getHostKey'])
})

test('closes a channel that opens after the client was closed', async () => {
  phone.confirmDialog.mockResolvedValue(true)
  const client = new NativeSshClient()
  const openChannel = phone.plugin.newChannel as (options: unknown) => Promise<unknown>
  phone.plugin.newChannel = async (options: unknown) => {
    await client.close()
    return openChannel(options)
  }
  await expect(client.connect(SERVER)).rejects.toThrow('取消')
  expect(calledNames().slice(-2)).toEqual(['newChannel', 'closeChannel'])
})

test('emits an error if a command could not be sent', async () => {
  phone.confirmDialog.mockResolvedValue(true)
  const client = new NativeSshClient()
  await client.connect(SERVER)
  const events = recordEvents(client)
  const failure = new Error('broken pipe')
  phone.plugin.writeToChannel = () => Promise.reject(failure)
  await client.send('ls')
  expect(events).toEqual([['error', failure]])
})
