import { openDB } from 'idb'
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
  try {
    vault = shellVault() ?? browserVault()
    kept = await readVault()
  } catch (error) {
    console.error('The secrets could not be read:', error)
    vault = undefined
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

export const readSecret = (name: string): string | undefined => (unsaved[name] ?? kept[name]) || undefined

/** Keeps a secret, or forgets it when the text is empty; the answer tells whether it is kept for good. */
export function writeSecret(name: string, text: string): Promise<boolean> {
  if ((readSecret(name) ?? '') === text) return steps
  unsaved = { ...unsaved, [name]: text }
  steps = steps.then(save)
  return steps
}

export async function clearSecrets() {
  unsaved = {}
  await steps
  kept = {}
  await vault?.clear()
  channel?.postMessage('changed')
}

const readVault = async () => (parseJson(await vault?.load()) as Secrets | undefined) ?? {}

/** Lays the changes over what the vault holds now, since another open view may have kept secrets of its own. */
async function save(): Promise<boolean> {
  if (!vault) return false
  const changes = unsaved
  try {
    const all = Object.entries({ ...(await readVault()), ...changes }).filter(([, text]) => text)
    const next = Object.fromEntries(all)
    await vault.save(JSON.stringify(next))
    kept = next
    unsaved = Object.fromEntries(Object.entries(unsaved).filter(([name, text]) => changes[name] !== text))
    channel?.postMessage('changed')
    return true
  } catch (error) {
    console.error('The secrets could not be kept:', error)
    return false
  }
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

function browserVault(): Vault | undefined {
  if (!globalThis.crypto?.subtle || !globalThis.indexedDB) return undefined
  const database = openDB(RECORD, 1, { upgrade: (db) => void db.createObjectStore('vault') })

  const encryptionKey = async (): Promise<CryptoKey> => {
    const db = await database
    const known = await db.get('vault', 'key')
    if (known) return known
    const made = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
    await db.put('vault', made, 'key')
    return made
  }
  return {
    load: async () => {
      const record = await (await database).get('vault', 'record')
      if (!record) return undefined
      const bytes = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: record.iv }, await encryptionKey(), record.data)
      return new TextDecoder().decode(bytes)
    },
    save: async (text) => {
      const iv = crypto.getRandomValues(new Uint8Array(12))
      const data = await crypto.subtle.encrypt(
        { name: 'AES-GCM', iv },
        await encryptionKey(),
        new TextEncoder().encode(text),
      )
      await (await database).put('vault', { iv, data }, 'record')
    },
    clear: async () => (await database).delete('vault', 'record'),
  }
}
