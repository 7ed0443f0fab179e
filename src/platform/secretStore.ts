/**
 * API keys, passwords and the like. They are saved in the shell's secure storage or, in a browser, encrypted with a
 * non-extractable key; never in the key-value store. All of them are loaded before the first screen, so reads are
 * synchronous.
 */

import type { GenericSchema } from 'valibot'
import { observable } from '@/utils/observable'
import { deleteDatabase, indexedDatabase, withDatabase } from './indexedDatabase'
import { readText, removeText, storedKeys } from './keyValueStore'
import { shellPlugin } from './shell'
import { getAsideKey, isAsideKeyOf, parseJson, type StoredValue, storedIn } from './storedValue'

interface SecureStoragePlugin {
  get(options: { key: string }): Promise<{ value: string | null }>
  set(options: { key: string; value: string }): Promise<void>
  remove(options: { key: string }): Promise<void>
}

/** Stores all secrets as a single record. Not the user's password vault, which is a feature. */
type Vault = {
  /** `undefined` if the record is missing or can't be decrypted; rejects if the storage can't be read. */
  load: () => Promise<string | undefined>
  save: (text: string) => Promise<void>
  clear: () => Promise<void>
}

type Secrets = Record<string, string>

/** The name of the database, of the record in the shell's storage, of the channel to other tabs, and of their lock. */
const STORE_NAME = 'solvane_secrets'
type State = {
  saved: Secrets
  /** Changes not yet saved in the vault; an empty text deletes a secret. */
  unsaved: Secrets
}
const secrets = observable<State>({ saved: {}, unsaved: {} })
const change = (changes: Partial<State>) => secrets.change((current) => ({ ...current, ...changes }))

let vault: Vault | undefined
/** Whether the vault has ever been read successfully. */
let hasReadVault = false
/** Whether the vault may contain secrets that are missing in memory. */
const isVaultUnread = () => vault !== undefined && !hasReadVault
let channel: BroadcastChannel | undefined
/** The last vault operation; the next one waits for it. */
let queue: Promise<unknown> = Promise.resolve()

export async function openSecrets() {
  vault = shellVault() ?? browserVault()
  await loadSecrets()
  channel = new BroadcastChannel(STORE_NAME)
  channel.onmessage = queueLoading
}

async function loadSecrets() {
  try {
    change({ saved: await readVault() })
    hasReadVault = true
  } catch (error) {
    console.error('The secrets could not be read:', error)
  }
}

function queueLoading() {
  queue = queue.then(loadSecrets)
}

/** `false` without HTTPS, where browsers can't encrypt: secrets then last only until the application closes. */
export const canPersistSecrets = () => vault !== undefined

export function getSecretNames() {
  const { saved, unsaved } = secrets.read()
  return Object.keys({ ...saved, ...unsaved }).filter(readSecret)
}

export function readSecret(name: string): string | undefined {
  const { saved, unsaved } = secrets.read()
  return (unsaved[name] ?? saved[name]) || undefined
}

/** Saves a secret, or deletes it if the text is empty; resolves to `false` if that could not be saved. */
export function writeSecret(name: string, text: string): Promise<boolean> {
  const { saved, unsaved } = secrets.read()
  const isUnchanged = unsaved[name] === undefined && (saved[name] ?? '') === text
  if (isUnchanged) {
    // Only seems unchanged if the vault could not be read, which is then retried.
    if (isVaultUnread()) queueLoading()
    return Promise.resolve(!isVaultUnread())
  }
  change({ unsaved: { ...unsaved, [name]: text } })
  const saving = queue.then(save)
  queue = saving
  return saving
}

/** Saves the secret of a form. An empty field doesn't delete a secret that could not be read, and so wasn't shown. */
export function writeSecretField(name: string, text: string): Promise<boolean> {
  const isUnknown = isVaultUnread() && secrets.read().unsaved[name] === undefined
  if (isUnknown && !text) return Promise.resolve(true)
  return writeSecret(name, text)
}

/** Whether a record and its secret were saved. Without HTTPS, only the record can be, which is no error. */
export const isSavedWithSecret = async (record: Promise<boolean>, secret: Promise<boolean>) =>
  (await record) && ((await secret) || !canPersistSecrets())

/**
 * Moves texts that were set aside for a key to the secrets, as they may contain plain-text passwords. Resolves to
 * `false` if any could not be moved.
 */
export async function moveAsideToSecrets(key: string): Promise<boolean> {
  let areAllMoved = true
  for (const name of storedKeys().filter((name) => isAsideKeyOf(key, name))) {
    const isMoved = await writeSecret(name, readText(name) ?? '')
    if (isMoved) await removeText(name)
    else areAllMoved = false
  }
  return areAllMoved
}

/**
 * A stored value that is saved as a secret. Without a vault, `write` still resolves to `true`, but the value is lost
 * when the application closes.
 */
export const storedSecret = <T>(name: string, schema: GenericSchema<unknown, T>, empty: () => T): StoredValue<T> =>
  storedIn(
    {
      key: name,
      read: () => readSecret(name),
      async write(text) {
        if (isVaultUnread()) {
          // A list that only looks empty must not overwrite the one in the vault.
          queueLoading()
          return false
        }
        return (await writeSecret(name, text)) || !canPersistSecrets()
      },
      subscribe: (listener) => followSecret(name, listener),
      setAside(text) {
        const aside = getAsideKey(name, text)
        if (!readSecret(aside)) void writeSecret(aside, text)
      },
    },
    schema,
    empty,
  )

function followSecret(name: string, listener: () => void) {
  let text = readSecret(name)
  return secrets.subscribe(() => {
    if (readSecret(name) === text) return
    text = readSecret(name)
    listener()
  })
}

/** Deletes all secrets and their encryption key. */
export async function clearSecrets() {
  change({ unsaved: {} })
  await queue
  await withVaultLock(async () => vault?.clear())
  change({ saved: {} })
  channel?.postMessage('changed')
}

const readVault = async () => (parseJson(await vault?.load()) as Secrets | undefined) ?? {}

async function save(): Promise<boolean> {
  if (!vault) return false
  const changes = secrets.read().unsaved
  try {
    const saved = await withVaultLock(() => mergeIntoVault(changes))
    const later = Object.entries(secrets.read().unsaved).filter(([name, text]) => changes[name] !== text)
    change({ saved, unsaved: Object.fromEntries(later) })
    hasReadVault = true
    channel?.postMessage('changed')
    return true
  } catch (error) {
    console.error('Saving the secrets failed:', error)
    return false
  }
}

/** One tab at a time: two could each create an encryption key, and overwrite each other's secrets. */
const withVaultLock = <Result>(step: () => Promise<Result>): Promise<Result> =>
  navigator.locks ? navigator.locks.request(STORE_NAME, step) : step()

/** Merges changes into the current content of the vault, as another tab may have saved secrets meanwhile. */
async function mergeIntoVault(changes: Secrets): Promise<Secrets> {
  const all = Object.entries({ ...(await readVault()), ...changes }).filter(([, text]) => text)
  const next = Object.fromEntries(all)
  await vault?.save(JSON.stringify(next))
  return next
}

function shellVault(): Vault | undefined {
  const storage = shellPlugin<SecureStoragePlugin>('SecureStorage')
  if (!storage) return undefined
  return {
    load: async () => (await storage.get({ key: STORE_NAME })).value ?? undefined,
    save: (value) => storage.set({ key: STORE_NAME, value }),
    clear: () => storage.remove({ key: STORE_NAME }),
  }
}

type EncryptedRecord = { iv: BufferSource; data: BufferSource }

const openVaultDatabase = indexedDatabase(STORE_NAME, 1, (db) => void db.createObjectStore('vault'))
const readEntry = (name: 'key' | 'record') => withDatabase(openVaultDatabase, (database) => database.get('vault', name))
const writeEntry = (name: 'key' | 'record', value: CryptoKey | EncryptedRecord) =>
  withDatabase(openVaultDatabase, (database) => database.put('vault', value, name))

const CIPHER = { name: 'AES-GCM' } as const
/** The length of the random value that AES-GCM needs for each encryption. */
const IV_BYTES = 12

function browserVault(): Vault | undefined {
  if (!globalThis.crypto?.subtle || !globalThis.indexedDB) return undefined

  const createKey = async () => {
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
      const key = (await readEntry('key')) ?? (await createKey())
      const iv = crypto.getRandomValues(new Uint8Array(IV_BYTES))
      await writeEntry('record', { iv, data: await crypto.subtle.encrypt({ ...CIPHER, iv }, key, encode(text)) })
    },
    clear: () => deleteDatabase(STORE_NAME),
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
