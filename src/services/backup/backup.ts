/**
 * Exports all entries of the key-value store to one JSON file, imports and clears them. Backups contain no other
 * databases, and no secrets except the authenticator's accounts, encrypted with a password. After an import, or after
 * clearing, the application must restart: until then, it saves nothing.
 */

import { deleteDeviceFolder } from '@/platform/deviceFiles'
import { readFileAsText, saveFile } from '@/platform/files'
import { deleteDatabase } from '@/platform/indexedDatabase'
import { readText, replaceStore, requireOpenStore, storedKeys } from '@/platform/keyValueStore'
import { clearSecrets } from '@/platform/secretStore'
import { parseJson } from '@/platform/storedValue'
import { sum } from '@/utils/numbers'
import { withoutEndpointKeys } from '../ai/models'
import { encryptAccounts } from '../vault/totpAccounts'
import { EARLIER_DIGEST, VAULT_STORAGE_KEY } from '../vault/vaultCrypto'
import { readJsonObject } from './jsonObject'

/** The date in the names of exported files, in UTC. */
export const getExportDate = () => new Date().toISOString().slice(0, 10)

/** With a password, also exports the accounts of the authenticator, encrypted. */
export async function exportAllData(password?: string) {
  requireOpenStore()
  const entries = storedKeys()
    .filter((key) => key !== EARLIER_DIGEST)
    .map((key) => [key, readWithoutSecrets(key)])
  if (password) entries.push(await encryptAccounts(password))
  return saveFile(`solvane-backup-${getExportDate()}.json`, JSON.stringify(Object.fromEntries(entries), null, 2))
}

/** Records of earlier versions, and invalid ones that were set aside, can contain plain-text keys and passwords. */
const MODELS = /^(set_aside:)?(customAIModels|solvane_built_in_endpoints_v1)\b/
const OTHERS = /^(set_aside:)?(solvane_proxy_config_v1|twoFactorAccounts|solvane_ssh_saved_configs_v1)\b/
const SECRET = /"(API_KEY|password|privateKey|secret)"\s*:\s*"(\\.|[^"\\])*"?/g

function readWithoutSecrets(key: string) {
  const text = readText(key) ?? ''
  return MODELS.test(key) || OTHERS.test(key) ? withoutSecrets(text) : text
}

/** Parses and rewrites the JSON first: an escaped key such as `"\u0041PI_KEY"` would not match the pattern. */
function withoutSecrets(text: string) {
  const value = parseJson(text)
  const plain = value === undefined ? text : JSON.stringify(value)
  return withoutEndpointKeys(plain.replace(SECRET, '"$1":""'))
}

/**
 * Writes all entries of a backup over the stored ones, or none if that fails; other entries stay. `replacesVault` asks
 * the user whether the file's password vault may replace a different one, as two vaults can't be merged.
 */
export async function importBackupFile(file: Blob, replacesVault: () => Promise<boolean>) {
  const entries = readBackup((await readFileAsText(file)).text)
  const vault = readText(VAULT_STORAGE_KEY)
  const brought = entries.find(([key]) => key === VAULT_STORAGE_KEY)?.[1]
  const vaultStays = vault && brought !== vault && !(brought && (await replacesVault()))
  const taken = vaultStays ? entries.filter(([key]) => key !== VAULT_STORAGE_KEY) : entries
  await replaceStore(taken, { clear: false })
}

/** Never imported: a forged backup could reroute SSH logins, or make the application trust a forged server. */
const OWN_TO_DEVICE = ['solvane_ssh_gateway_url', 'solvane_ssh_known_hosts_v1']

/**
 * Returns the entries of a backup, without the API keys of AI models. A model with a key is ready for use, and one
 * from a forged backup could send the user's questions to a foreign server.
 */
export function readBackup(text: string): [string, string][] {
  const backup = readJsonObject(text, {
    noJson: '备份文件不是标准 JSON。',
    noObject: '备份文件格式不正确（顶层应为对象）。',
  })
  if (typeof backup.birthday === 'string' && !('userProfile' in backup))
    throw new Error('这是用户资料，请用 JSON 还原。')
  // Every start saves a profile, so every backup contains one. Files of other applications don't.
  if (typeof backup.userProfile !== 'string') throw new Error('文件里没有可以导入的数据。')
  return Object.entries(backup)
    .filter((entry): entry is [string, string] => typeof entry[1] === 'string')
    .filter(([key]) => !OWN_TO_DEVICE.includes(key) && key !== EARLIER_DIGEST)
    .map(([key, value]) => [key, MODELS.test(key) ? withoutSecrets(value) : value])
}

const CONVERSATIONS = ['agent_chat_memory_db', 'tree_hollow_context_db']
const MUSIC_COPIES = 'meditation_music_cache_v1'
/** The folder of imported music. Cleared with the playlist, without which users could no longer delete the files. */
const IMPORTED_MUSIC = 'meditation_music'

/**
 * Deletes every entry, then the chat memory, the secrets and imported music. Knowledge bases and the Steam library
 * stay, as no backup contains them. Rejects only if nothing was deleted; resolves to `false` if something other than
 * the entries could not be deleted.
 */
export async function clearAllData(): Promise<boolean> {
  await replaceStore([], { clear: true })
  const rest = await Promise.allSettled([
    ...[...CONVERSATIONS, MUSIC_COPIES].map(deleteDatabase),
    clearSecrets(),
    deleteDeviceFolder(IMPORTED_MUSIC),
  ])
  for (const step of rest) if (step.status === 'rejected') console.error('Could not be deleted:', step.reason)
  return rest.every(({ status }) => status === 'fulfilled')
}

export type StorageUsage = {
  totalKb: number
  count: number
  /** The five largest entries, the largest first. */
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
