/**
 * Exports all entries of the key-value store to one JSON file, imports and clears them. Backups contain no other
 * databases. Of the user's secrets they contain only encrypted ones: the password vault and, if the user enters a
 * password for them, the accounts of the authenticator. After an import, or after clearing, the application must restart:
 * until then, it saves nothing.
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
import { LEGACY_PASSWORD_HASH_KEY, VAULT_STORAGE_KEY } from '../vault/vaultCrypto'
import { readJsonObject } from './jsonObject'

/** The date in the names of exported files. In UTC, so that files from different time zones sort by age. */
export const getExportDate = () => new Date().toISOString().slice(0, 10)

/**
 * Neither exported nor imported. The URL of the SSH gateway can contain a password, and a forged backup could reroute
 * SSH logins, or make the application trust a forged server.
 */
const NOT_IN_BACKUPS = [LEGACY_PASSWORD_HASH_KEY, 'solvane_ssh_gateway_url', 'solvane_ssh_known_hosts_v1']

/** With a password, also exports the accounts of the authenticator, encrypted. */
export async function exportAllData(password?: string) {
  requireOpenStore()
  const entries = storedKeys()
    .filter((key) => !NOT_IN_BACKUPS.includes(key))
    .map((key) => [key, readWithoutSecrets(key)])
  if (password) entries.push(await encryptAccounts(password))
  return saveFile(`solvane-backup-${getExportDate()}.json`, JSON.stringify(Object.fromEntries(entries), null, 2))
}

/** Records of earlier versions, and invalid ones that were set aside, can contain plain-text keys and passwords. */
const MODEL_ENTRIES = /^(set_aside:)?(customAIModels|solvane_built_in_endpoints_v1)\b/
const OTHER_SECRET_ENTRIES = /^(set_aside:)?(solvane_proxy_config_v1|twoFactorAccounts|solvane_ssh_saved_configs_v1)\b/
const SECRET_FIELD = /"(API_KEY|password|privateKey|secret)"\s*:\s*"(\\.|[^"\\])*"?/g

function readWithoutSecrets(key: string) {
  const text = readText(key) ?? ''
  return MODEL_ENTRIES.test(key) || OTHER_SECRET_ENTRIES.test(key) ? withoutSecrets(text) : text
}

/** Parses and rewrites the JSON first: an escaped key such as `"\u0041PI_KEY"` would not match the pattern. */
function withoutSecrets(text: string) {
  const value = parseJson(text)
  const plain = value === undefined ? text : JSON.stringify(value)
  return withoutEndpointKeys(plain.replace(SECRET_FIELD, '"$1":""'))
}

/**
 * Writes all entries of a backup over the stored ones, or none if that fails; other entries stay. If the file
 * has another password vault, `confirmVaultReplacement` asks the user which one stays, as vaults can't be merged.
 */
export async function importBackupFile(file: Blob, confirmVaultReplacement: () => Promise<boolean>) {
  const entries = readBackup((await readFileAsText(file, 'utf-8')).text)
  const importedVault = entries.find(([key]) => key === VAULT_STORAGE_KEY)?.[1]
  const isVaultImported = await mayReplaceVault(importedVault, confirmVaultReplacement)
  const imported = isVaultImported ? entries : entries.filter(([key]) => key !== VAULT_STORAGE_KEY)
  await replaceStore(imported, { clear: false })
}

/** An empty or missing vault never replaces the current one. */
async function mayReplaceVault(importedVault: string | undefined, confirmReplacement: () => Promise<boolean>) {
  const currentVault = readText(VAULT_STORAGE_KEY)
  if (!currentVault || importedVault === currentVault) return true
  return importedVault ? confirmReplacement() : false
}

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
    .filter(([key]) => !NOT_IN_BACKUPS.includes(key))
    .map(([key, value]) => [key, MODEL_ENTRIES.test(key) ? withoutSecrets(value) : value])
}

// The names are repeated here, so that this file doesn't load the code of the chats and the music player.
const CHAT_DATABASES = ['agent_chat_memory_db', 'tree_hollow_context_db']
const MUSIC_CACHE_DATABASE = 'meditation_music_cache_v1'
/** The folder of imported music. Cleared with the playlist, without which users could no longer delete the files. */
const IMPORTED_MUSIC_FOLDER = 'meditation_music'

/**
 * Deletes every entry, then the chat memory, the secrets, and cached and imported music. Knowledge bases and the Steam
 * library stay, as no backup contains them. Rejects only if nothing was deleted; resolves to `false` if something other
 * than the entries could not be deleted.
 */
export async function clearAllData(): Promise<boolean> {
  await replaceStore([], { clear: true })
  const results = await Promise.allSettled([
    ...[...CHAT_DATABASES, MUSIC_CACHE_DATABASE].map(deleteDatabase),
    clearSecrets(),
    deleteDeviceFolder(IMPORTED_MUSIC_FOLDER),
  ])
  for (const step of results) if (step.status === 'rejected') console.error('Could not be deleted:', step.reason)
  return results.every(({ status }) => status === 'fulfilled')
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
    details: entries.toSorted((a, b) => b.kb - a.kb).slice(0, SHOWN_DETAILS),
  }
}
