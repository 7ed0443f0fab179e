import { deleteDeviceFolder } from '@/platform/deviceFiles'
import { saveFile } from '@/platform/files'
import { deleteDatabase } from '@/platform/indexedDatabase'
import { readText, replaceStore, requireOpenStore, storedKeys } from '@/platform/keyValueStore'
import { clearSecrets } from '@/platform/secretStore'
import { parseJson } from '@/platform/storedValue'
import { sum } from '@/utils/numbers'
import { withoutEndpointKeys } from '../ai/models'
import { encryptAccounts } from '../vault/totpAccounts'
import { EARLIER_DIGEST, VAULT_STORAGE_KEY } from '../vault/vaultCrypto'
import { readJsonObject } from './jsonObject'

/**
 * All entries of the key-value store as one file, and back. No backup holds the other databases, nor the secrets; only
 * the accounts of the authenticator go along, locked with a password. After an import or a clearing the application must
 * start anew: what it still holds no longer reaches the disk.
 */

/** Exported files carry the date in UTC. */
export const getExportDate = () => new Date().toISOString().slice(0, 10)

/** With a password the accounts of the authenticator go along. */
export async function exportAllData(password?: string) {
  requireOpenStore()
  const entries = storedKeys()
    .filter((key) => key !== EARLIER_DIGEST)
    .map((key) => [key, readWithoutSecrets(key)])
  if (password) entries.push(await encryptAccounts(password))
  return saveFile(`solvane-backup-${getExportDate()}.json`, JSON.stringify(Object.fromEntries(entries), null, 2))
}

/** Records from before the secret store, and copies of them that were set aside, can hold keys in plain text. */
const MODELS = /^(set_aside:)?(customAIModels|solvane_built_in_endpoints_v1)\b/
const OTHERS = /^(set_aside:)?(solvane_proxy_config_v1|twoFactorAccounts|solvane_ssh_saved_configs_v1)\b/
const SECRET = /"(API_KEY|password|privateKey|secret)"\s*:\s*"(\\.|[^"\\])*"?/g

function readWithoutSecrets(key: string) {
  const text = readText(key) ?? ''
  return MODELS.test(key) || OTHERS.test(key) ? withoutSecrets(text) : text
}

/** JSON can spell a member's name in many ways; written anew, it has the one that the pattern knows. */
function withoutSecrets(text: string) {
  const value = parseJson(text)
  const plain = value === undefined ? text : JSON.stringify(value)
  return withoutEndpointKeys(plain.replace(SECRET, '"$1":""'))
}

/**
 * Lays a backup over the store, all of it or nothing; keys that the file does not name stay. `replacesVault` is asked
 * when the file brings another password vault than the one here, since nothing can join the two.
 */
export async function importBackupFile(file: Blob, replacesVault: () => Promise<boolean>) {
  const entries = readBackup(await file.text())
  const vault = readText(VAULT_STORAGE_KEY)
  const brought = entries.find(([key]) => key === VAULT_STORAGE_KEY)?.[1]
  const vaultStays = vault && brought !== vault && !(brought && (await replacesVault()))
  const taken = vaultStays ? entries.filter(([key]) => key !== VAULT_STORAGE_KEY) : entries
  await replaceStore(taken, { clear: false })
}

/** Whoever made a file could otherwise lead logins through a gateway of their own, or have their server trusted. */
const OWN_TO_DEVICE = ['solvane_ssh_gateway_url', 'solvane_ssh_known_hosts_v1']

/**
 * The entries of a backup. A model or an address comes without its key: whoever made the file could otherwise have the
 * person's questions sent to a server of their own.
 */
export function readBackup(text: string): [string, string][] {
  const backup = readJsonObject(text, {
    noJson: '备份文件不是标准 JSON。',
    noObject: '备份文件格式不正确（顶层应为对象）。',
  })
  if (typeof backup.birthday === 'string' && !('userProfile' in backup))
    throw new Error('这是用户资料，请用 JSON 还原。')
  // Every start writes a profile, so every backup has one; another application's file may hold texts, too.
  if (typeof backup.userProfile !== 'string') throw new Error('文件里没有可以导入的数据。')
  return Object.entries(backup)
    .filter((entry): entry is [string, string] => typeof entry[1] === 'string')
    .filter(([key]) => !OWN_TO_DEVICE.includes(key) && key !== EARLIER_DIGEST)
    .map(([key, value]) => [key, MODELS.test(key) ? withoutSecrets(value) : value])
}

const CONVERSATIONS = ['agent_chat_memory_db', 'tree_hollow_context_db']
const MUSIC_COPIES = 'meditation_music_cache_v1'
/** Without the playlist nobody could delete these files any more. */
const IMPORTED_MUSIC = 'meditation_music'

/**
 * Removes every entry, then the conversations, the secrets and the person's own music; knowledge bases and the Steam
 * library are in no backup and stay. It fails only while everything is still there. Afterwards the answer tells whether
 * all the rest went, too.
 */
export async function clearAllData(): Promise<boolean> {
  await replaceStore([], { clear: true })
  const rest = await Promise.allSettled([
    ...[...CONVERSATIONS, MUSIC_COPIES].map(deleteDatabase),
    clearSecrets(),
    deleteDeviceFolder(IMPORTED_MUSIC),
  ])
  for (const step of rest) if (step.status === 'rejected') console.error('Something was not cleared:', step.reason)
  return rest.every(({ status }) => status === 'fulfilled')
}

export type StorageUsage = {
  totalKb: number
  count: number
  /** The largest entries, the largest first. */
  details: { key: string; kb: number }[]
}

const SHOWN_DETAILS = 5

export function measureStorage(): StorageUsage {
  const encoder = new TextEncoder()
  const entries = storedKeys().map((key) => ({ key, kb: encoder.encode(readText(key)).length / 1024 }))
  return {
    totalKb: sum(entries.map(({ kb }) => kb)),
    count: entries.length,
    details: entries.toSorted((one, other) => other.kb - one.kb).slice(0, SHOWN_DETAILS),
  }
}
