import { deleteDatabase, indexedDatabase } from './indexedDatabase'
import { shellPlugin } from './shell'
import { parseJson } from './storedValue'

/**
 * Keys and passwords. They never lie in the key-value store: the shell's secure storage keeps them, or else the
 * browser, encrypted with a key that scripts can use and not read. All of them are loaded before the first screen, so
 * reads answer at once.
 */

interface SecureStoragePlugin {
  get(options: { key: string }): Promise<{ value: string | null }>
  set(options: { key: string; value: string }): Promise<void>
  remove(options: { key: string }): Promise<void>
}

/** Where the one record of all secrets lies. */
type Vault = {
  /** Answers nothing for a record that cannot be decrypted, and fails when the storage doesn't answer. */
  load: () => Promise<string | undefined>
  save: (text: string) => Promise<void>
  clear: () => Promise<void>
}

type Secrets = Record<string, string>

const RECORD = 'solvane_secrets'
let kept: Secrets = {}
/** Changes that the vault has not kept; an empty text forgets a secret. */
let unsaved: Secrets = {}
let vault: Vault | undefined
let channel: BroadcastChannel | undefined
/** One step after the other; each answers whether the last change is kept. */
let steps: Promise<boolean> = Promise.resolve(true)

export async function openSecrets() {
  vault = shellVault() ?? browserVault()
  try {
    kept = await readVault()
  } catch (error) {
    console.error('The secrets could not be read:', error)
  }
  channel = new BroadcastChannel(RECORD)
  channel.onmessage = () => {
    steps = steps.then(async (done) => {
      kept = await readVault().catch(() => kept)
      return done
    })
  }
}

/** Without a secure page there is no key to encrypt with: secrets then last until the application closes. */
export const secretsLast = () => vault !== undefined

export const secretNames = () => Object.keys({ ...kept, ...unsaved }).filter(readSecret)

export const readSecret = (name: string): string | undefined => (unsaved[name] ?? kept[name]) || undefined

/** Keeps a secret, or forgets it when the text is empty; the answer tells whether it is kept for good. */
export function writeSecret(name: string, text: string): Promise<boolean> {
  if (unsaved[name] === undefined && (kept[name] ?? '') === text) return Promise.resolve(true)
  unsaved = { ...unsaved, [name]: text }
  steps = steps.then(save)
  return steps
}

/** Forgets all secrets, and the key that encrypted them. */
export async function clearSecrets() {
  unsaved = {}
  await steps
  await inTurn(async () => vault?.clear())
  kept = {}
  channel?.postMessage('changed')
}

const readVault = async () => (parseJson(await vault?.load()) as Secrets | undefined) ?? {}

async function save(): Promise<boolean> {
  if (!vault) return false
  const changes = unsaved
  try {
    kept = await inTurn(() => layOver(changes))
    unsaved = Object.fromEntries(Object.entries(unsaved).filter(([name, text]) => changes[name] !== text))
    channel?.postMessage('changed')
    return true
  } catch (error) {
    console.error('The secrets could not be kept:', error)
    return false
  }
}

/** One view at a time: two would each make an encryption key, and lose what the other keeps. */
const inTurn = <Result>(step: () => Promise<Result>): Promise<Result> =>
  navigator.locks ? navigator.locks.request(RECORD, step) : step()

/** Lays changes over what the vault holds now, since another open view may have kept secrets of its own. */
async function layOver(changes: Secrets): Promise<Secrets> {
  const all = Object.entries({ ...(await readVault()), ...changes }).filter(([, text]) => text)
  const next = Object.fromEntries(all)
  await vault?.save(JSON.stringify(next))
  return next
}

function shellVault(): Vault | undefined {
  const storage = shellPlugin<SecureStoragePlugin>('SecureStorage')
  if (!storage) return undefined
  return {
    load: async () => (await storage.get({ key: RECORD })).value ?? undefined,
    save: (value) => storage.set({ key: RECORD, value }),
    clear: () => storage.remove({ key: RECORD }),
  }
}

type EncryptedRecord = { iv: BufferSource; data: BufferSource }

const openVault = indexedDatabase(RECORD, 1, (db) => void db.createObjectStore('vault'))
const readEntry = async (name: 'key' | 'record') => (await openVault()).get('vault', name)
const writeEntry = async (name: 'key' | 'record', value: CryptoKey | EncryptedRecord) =>
  (await openVault()).put('vault', value, name)

const CIPHER = { name: 'AES-GCM' } as const

function browserVault(): Vault | undefined {
  if (!globalThis.crypto?.subtle || !globalThis.indexedDB) return undefined

  const makeKey = async () => {
    const key = await crypto.subtle.generateKey({ ...CIPHER, length: 256 }, false, ['encrypt', 'decrypt'])
    await writeEntry('key', key)
    return key
  }
  return {
    load: async () => {
      const [key, record] = [await readEntry('key'), await readEntry('record')]
      return record && decrypt(key, record)
    },
    save: async (text) => {
      const key = (await readEntry('key')) ?? (await makeKey())
      const iv = crypto.getRandomValues(new Uint8Array(12))
      await writeEntry('record', { iv, data: await crypto.subtle.encrypt({ ...CIPHER, iv }, key, encode(text)) })
    },
    clear: () => deleteDatabase(RECORD),
  }
}

const encode = (text: string) => new TextEncoder().encode(text)

async function decrypt(key: CryptoKey, { iv, data }: EncryptedRecord): Promise<string | undefined> {
  try {
    return new TextDecoder().decode(await crypto.subtle.decrypt({ ...CIPHER, iv }, key, data))
  } catch (error) {
    console.error('The secrets cannot be decrypted:', error)
    return undefined
  }
}
