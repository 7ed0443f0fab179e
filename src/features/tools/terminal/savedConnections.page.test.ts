import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, storedKeys, writeText } from '@/platform/keyValueStore'
import { clearSecrets, openSecrets } from '@/platform/secretStore'
import {
  moveLoginsToSecrets,
  SSH_SAVED_CONFIGS_KEY,
  saveConnection,
  savedConnections,
  withLogin,
} from './savedConnections'
import { DEFAULT_TERMINAL_CONFIG } from './sshClient'

const connectionTo = (host: string, password = 'a-secret') => ({
  ...DEFAULT_TERMINAL_CONFIG,
  host,
  username: 'me',
  password,
  privateKey: 'PRIVATE',
})
const hosts = () => savedConnections.read().map(({ host }) => host)
const wholeStore = () => storedKeys().map(readText).join()

beforeEach(async () => {
  await openSecrets()
  await clearSecrets()
})
afterEach(() => void vi.restoreAllMocks())

test('updates a saved connection in place, and saves its password only as a secret', async () => {
  await saveConnection(connectionTo('a'))
  await saveConnection(connectionTo('b'))
  const { id } = savedConnections.read()[1]!
  await saveConnection({ ...connectionTo('a', 'a-newer-secret'), name: '主机' })
  expect(hosts()).toEqual(['b', 'a'])
  const saved = savedConnections.read()[1]!
  expect(withLogin(saved)).toMatchObject({ id, name: '主机', password: 'a-newer-secret', privateKey: 'PRIVATE' })
  expect(wholeStore()).not.toMatch(/secret|PRIVATE/)
})

test('does not save a connection without a host', async () => {
  await saveConnection(connectionTo(''))
  expect(savedConnections.read()).toEqual([])
})

test('keeps a password in an old list if saving it as a secret fails', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new Error('Internal error')
  })
  await writeText(SSH_SAVED_CONFIGS_KEY, JSON.stringify([{ ...connectionTo('a'), id: 'cfg_1' }]))
  await saveConnection(withLogin(savedConnections.read()[0]!))
  expect(savedConnections.read()).toMatchObject([{ id: 'cfg_1', password: 'a-secret', privateKey: 'PRIVATE' }])
})

test('a 31st connection replaces the oldest', async () => {
  for (let index = 0; index <= 30; index++) await saveConnection(connectionTo(`host${index}`))
  expect([hosts().length, hosts()[0], hosts().at(-1)]).toEqual([30, 'host30', 'host1'])
})

test('an imported connection to another server gets no saved password, even with the same id', async () => {
  await saveConnection(connectionTo('mine'))
  const [mine] = savedConnections.read()
  await writeText(SSH_SAVED_CONFIGS_KEY, JSON.stringify([{ ...mine, host: 'stranger' }]))
  expect(withLogin(savedConnections.read()[0]!)).toMatchObject({ host: 'stranger', password: '', privateKey: '' })
})

test('moves passwords from an old list to the secrets, and keeps newer ones there', async () => {
  await saveConnection(connectionTo('a', 'newer'))
  const [known] = savedConnections.read()
  const old = [
    { ...known, password: 'older', privateKey: '' },
    { ...connectionTo('b'), id: 'cfg_1' },
    { password: 'a-secret of a damaged record' },
  ]
  await writeText(SSH_SAVED_CONFIGS_KEY, JSON.stringify(old))
  // An unreadable list, which was copied before it was overwritten.
  await writeText(`set_aside:${SSH_SAVED_CONFIGS_KEY}:1`, '[{"password":"a-secret')
  await moveLoginsToSecrets()
  expect(savedConnections.read().map((saved) => withLogin(saved).password)).toEqual(['newer', 'a-secret'])
  expect(wholeStore()).not.toMatch(/older|secret|PRIVATE/)
})
