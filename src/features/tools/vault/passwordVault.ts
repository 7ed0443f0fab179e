/** The user's passwords. They are saved encrypted with the master password, which itself is never saved. */

import { array, fallback, type InferOutput, looseObject, object, optional, safeParse, string } from 'valibot'
import { readText, removeText, writeText } from '@/platform/keyValueStore'
import { LEGACY_PASSWORD_HASH_KEY, VAULT_STORAGE_KEY, vaultCrypto } from '@/services/vault/vaultCrypto'
import { withUniqueIds } from '@/utils/ids'

const text = fallback(optional(string(), ''), '')
const EntrySchema = looseObject({ id: text, name: text, value: text, notes: text, createdAt: text, updatedAt: text })
const ContentsSchema = object({ passwords: optional(array(EntrySchema), []) })

export type VaultEntry = InferOutput<typeof EntrySchema>
/** The encrypted JSON. `createdAt` is the time at which it was encrypted. */
type VaultContents = { passwords: readonly VaultEntry[]; createdAt: string }
/** `blob` is the encrypted text from which the entries were read, or to which they were saved. */
export type OpenVault = { password: string; entries: readonly VaultEntry[]; blob: string }
export type VaultChange = (entries: readonly VaultEntry[]) => readonly VaultEntry[]

export const hasVault = () => Boolean(readText(VAULT_STORAGE_KEY))

/** Creates an empty vault; `undefined` if there is one already. */
export async function createVault(password: string): Promise<OpenVault | undefined> {
  // Read before the encryption, during which another browser tab may create a vault.
  const known = readText(VAULT_STORAGE_KEY)
  if (known) return undefined
  const vault = await encryptEntries([], password)
  if (!(await replaceVault(known, vault.blob))) return undefined
  void removeText(LEGACY_PASSWORD_HASH_KEY)
  return vault
}

/** Rejects if the password is wrong; `undefined` if there is no vault. */
export async function openVault(password: string): Promise<OpenVault | undefined> {
  const blob = readText(VAULT_STORAGE_KEY)
  if (!blob) return undefined
  const contents = safeParse(ContentsSchema, await vaultCrypto.decrypt(blob, password))
  if (!contents.success) throw new Error('The vault contains no list of passwords')
  void removeText(LEGACY_PASSWORD_HASH_KEY)
  return { password, blob, entries: withUniqueIds(contents.output.passwords) }
}

/** Reloads the vault if another browser tab has changed it. Rejects if it was deleted or has a new password. */
export async function refreshVault(vault: OpenVault): Promise<OpenVault> {
  const stored = readText(VAULT_STORAGE_KEY) === vault.blob ? vault : await openVault(vault.password)
  if (!stored) throw new Error('The vault has been deleted')
  return stored
}

/** Applies a change to the stored vault; retries if another browser tab saves first. Rejects if nothing was saved. */
export async function changeVault(vault: OpenVault, change: VaultChange): Promise<OpenVault> {
  const stored = await refreshVault(vault)
  const next = await encryptEntries(change(stored.entries), vault.password)
  return (await replaceVault(stored.blob, next.blob)) ? next : changeVault(stored, change)
}

async function encryptEntries(entries: readonly VaultEntry[], password: string): Promise<OpenVault> {
  const contents: VaultContents = { passwords: entries, createdAt: new Date().toISOString() }
  return { password, entries, blob: await vaultCrypto.encrypt(contents, password) }
}

/** Saves the new vault; resolves to `false` if another browser tab has replaced the known one. */
async function replaceVault(known: string | undefined, next: string): Promise<boolean> {
  if (readText(VAULT_STORAGE_KEY) !== known) return false
  // Another tab may have saved its vault meanwhile, which then stays.
  const resolveConflict = (stored: string | undefined) => (stored && stored !== known ? stored : next)
  const isSaved = await writeText(VAULT_STORAGE_KEY, next, resolveConflict)
  if (isSaved) return readText(VAULT_STORAGE_KEY) === next
  // A failed save leaves the new text in memory: restores the known one.
  if (readText(VAULT_STORAGE_KEY) === next) {
    if (known === undefined) void removeText(VAULT_STORAGE_KEY)
    else void writeText(VAULT_STORAGE_KEY, known)
  }
  throw new Error('The vault could not be saved')
}

// --- changes --------------------------------------------------------------------------------------------------------

export type EntryText = Pick<VaultEntry, 'name' | 'value' | 'notes'>

/** Trims all texts, also the password, unlike `updateEntry`. */
export function addEntry({ name, value, notes }: EntryText): VaultChange {
  const now = new Date()
  const createdAt = now.toISOString()
  const entry = { name: name.trim(), value: value.trim(), notes: notes.trim(), createdAt, updatedAt: createdAt }
  return (entries) => withUniqueIds([{ id: String(now.getTime()), ...entry }, ...entries])
}

/**
 * Changes only the edited fields of an entry, as another browser tab may have changed the others. Restores the entry if
 * that tab has deleted it.
 */
export function updateEntry(before: VaultEntry, edited: VaultEntry): VaultChange {
  const changed = Object.entries(edited).filter(([name, value]) => value !== before[name])
  const update = (entry: VaultEntry): VaultEntry => ({
    ...entry,
    ...Object.fromEntries(changed),
    updatedAt: new Date().toISOString(),
  })
  return (entries) =>
    entries.some(({ id }) => id === before.id)
      ? entries.map((entry) => (entry.id === before.id ? update(entry) : entry))
      : [update(before), ...entries]
}

export const deleteEntry =
  ({ id }: VaultEntry): VaultChange =>
  (entries) =>
    entries.filter((other) => other.id !== id)

export function searchEntries(entries: readonly VaultEntry[], search: string) {
  const wanted = search.trim().toLowerCase()
  return entries.filter(({ name, notes }) => [name, notes].some((written) => written.toLowerCase().includes(wanted)))
}
