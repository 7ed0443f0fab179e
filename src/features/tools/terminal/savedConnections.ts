/** The connections of the user. Their passwords and private keys are stored separately, as secrets. */

import { type InferOutput, number, object, optional, record, string } from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { canPersistSecrets, moveAsideToSecrets, storedSecret } from '@/platform/secretStore'
import { storedList } from '@/platform/storedValue'
import { deleteRecord } from '@/ui/deletion'
import { createTimeId } from '@/utils/ids'
import type { SshConnectionConfig } from './sshClient'

export const SSH_SAVED_CONFIGS_KEY = 'solvane_ssh_saved_configs_v1'
const MOST_CONNECTIONS = 30

const text = optional(string(), '')
const SavedSchema = object({
  id: string(),
  name: text,
  host: string(),
  port: optional(number(), 22),
  username: text,
  lastUsedAt: optional(string()),
  /** This and the next are only in lists of earlier versions, until `moveLoginsToSecrets` has moved them. */
  password: optional(string()),
  privateKey: optional(string()),
})
export type SavedConnection = InferOutput<typeof SavedSchema>
export const savedConnections = storedList(SSH_SAVED_CONFIGS_KEY, SavedSchema, { limit: MOST_CONNECTIONS })

type Target = Pick<SshConnectionConfig, 'host' | 'port' | 'username'>
const targetOf = ({ host, port, username }: Target) => `${host}:${port}:${username}`

/** Stored by connection id. `target` is the server and user name for which the login was entered. */
const LoginSchema = object({ target: string(), password: string(), privateKey: string() })
type Logins = Readonly<Record<string, InferOutput<typeof LoginSchema>>>
const logins = storedSecret<Logins>('solvane_ssh_logins', record(string(), LoginSchema), () => ({}))

const loginOf = (connection: Target & { password?: string; privateKey?: string }) => ({
  target: targetOf(connection),
  password: connection.password ?? '',
  privateKey: connection.privateKey ?? '',
})

/**
 * Adds the saved login to a connection, but not if an import has changed its server. Without one, uses the plain-text
 * login of an earlier version, if there still is any.
 */
export function withLogin(connection: SavedConnection): SshConnectionConfig {
  const saved = logins.read()[connection.id]
  const isForThisServer = saved?.target === targetOf(connection)
  const { password, privateKey } = isForThisServer ? saved : loginOf(connection)
  return { ...connection, password, privateKey }
}

/** Saves a connection and its login. Replaces an earlier connection to the same server and user name. */
export async function saveConnection(connection: SshConnectionConfig) {
  if (!connection.host) return
  const { password, privateKey, ...plain } = connection
  const earlier = savedConnections.read()
  const hasSameTarget = (other: Target) => targetOf(other) === targetOf(connection)
  const id = earlier.find(hasSameTarget)?.id ?? `cfg_${createTimeId()}`
  const saved = { ...plain, id, lastUsedAt: new Date().toISOString() }
  // Merges, as an old record may still contain its password if secrets can't be saved.
  const merge = (other: SavedConnection) => (hasSameTarget(other) ? { ...other, ...saved } : other)
  const savingList = savedConnections.change((list) => (list.some(hasSameTarget) ? list.map(merge) : [saved, ...list]))
  // A new connection may have pushed the last one out of the list.
  const remaining = new Set(savedConnections.read().map((other) => other.id))
  const dropped = earlier.filter((other) => !remaining.has(other.id))
  await logins.change((known) => ({ ...withoutLogins(known, dropped), [id]: loginOf(connection) }))
  await savingList
}

export const removeSavedConnection = (connection: SavedConnection) =>
  deleteRecord(
    savedConnections,
    connection,
    connection.name || connection.host,
    // Called when the deletion can no longer be undone.
    () => void logins.change((known) => withoutLogins(known, [connection])),
  )

const withoutLogins = (known: Logins, connections: readonly SavedConnection[]): Logins =>
  Object.fromEntries(Object.entries(known).filter(([id]) => !connections.some((connection) => connection.id === id)))

const PLAIN_TEXT_LOGIN = /"(password|privateKey)"\s*:\s*"[^"]/

/** Earlier versions saved logins in plain text. Runs at every start, and so after every import. */
export async function moveLoginsToSecrets() {
  // Reading copies the text to another key if it has invalid records. These copies may also contain passwords.
  const connections = savedConnections.read()
  const areCopiesMoved = await moveAsideToSecrets(SSH_SAVED_CONFIGS_KEY)
  // Searches the whole text, as invalid records are not in the list.
  if (!PLAIN_TEXT_LOGIN.test(readText(SSH_SAVED_CONFIGS_KEY) ?? '')) return
  const areLoginsSaved = await addMissingLogins(connections)
  const isAllMoved = areLoginsSaved && areCopiesMoved && canPersistSecrets()
  if (isAllMoved) await savedConnections.change((list) => list.map(({ password, privateKey, ...plain }) => plain))
}

/** Saves the plain-text logins of connections as secrets, except where a newer login is known. */
const addMissingLogins = (connections: readonly SavedConnection[]) =>
  logins.change((known) => {
    const isMissing = (connection: SavedConnection) =>
      (connection.password || connection.privateKey) && known[connection.id]?.target !== targetOf(connection)
    const missing = connections.filter(isMissing)
    return { ...known, ...Object.fromEntries(missing.map((connection) => [connection.id, loginOf(connection)])) }
  })
