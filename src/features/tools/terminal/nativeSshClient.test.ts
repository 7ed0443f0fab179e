import { beforeEach, expect, test, vi } from 'vitest'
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

let calls: [name: string, options: unknown][]
let sendOutput: Parameters<SshPlugin['startShell']>[1]

beforeEach(() => {
  resetStoreForTests()
  calls = []
  phone.confirmDialog.mockReset()
  const results = { getHostKey: { hostKey: 'SHA256:a' }, startSessionByPasswd: { session: 7 }, newChannel: { id: 8 } }
  const names = ['startSessionByKey', 'startShell', 'writeToChannel', 'closeChannel']
  phone.plugin = Object.fromEntries(
    [...names, ...Object.keys(results)].map((name) => [
      name,
      async (options: unknown, onOutput: typeof sendOutput) => {
        calls.push([name, options])
        if (onOutput) sendOutput = onOutput
        return results[name as keyof typeof results] ?? 9
      },
    ]),
  )
})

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
  expect(JSON.stringify(logged.map((spy) => spy.mock.calls))).not.toContain('a-secret')
  vi.useRealTimers()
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

test('stops connecting when it is closed, and closes a channel that opens afterwards', async () => {
  const early = new NativeSshClient()
  phone.confirmDialog.mockImplementation(async () => {
    await early.close()
    return true
  })
  await expect(early.connect(SERVER)).rejects.toThrow('取消')
  expect(calledNames()).toEqual(['getHostKey'])

  phone.confirmDialog.mockClear()
  const earlier = new NativeSshClient()
  const connecting = earlier.connect({ ...SERVER, host: 'other' })
  void earlier.close()
  await expect(connecting).rejects.toThrow('取消')
  expect(phone.confirmDialog).not.toHaveBeenCalled()

  const late = new NativeSshClient()
  const open = phone.plugin.newChannel as (options: unknown) => Promise<unknown>
  phone.plugin.newChannel = async (options: unknown) => {
    await late.close()
    return open(options)
  }
  await expect(late.connect(SERVER)).rejects.toThrow('取消')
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
