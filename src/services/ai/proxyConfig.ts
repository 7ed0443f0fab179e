import { boolean, fallback, number, object, optional, picklist, string } from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { isSavedWithSecret, readSecret, writeSecret, writeSecretField } from '@/platform/secretStore'
import { saveFields, storedValue } from '@/platform/storedValue'

export type ProxyConfig = {
  enabled: boolean
  type: 'system' | 'custom'
  host: string
  port: number
  username: string
  password: string
}

export const PROXY_CONFIG = {
  STORAGE_KEY: 'solvane_proxy_config_v1',
  DEFAULT: { enabled: false, type: 'system', host: '', port: 8080, username: '', password: '' } as ProxyConfig,
} as const

const { STORAGE_KEY, DEFAULT } = PROXY_CONFIG
const PASSWORD_SECRET = 'proxy_password'

const StoredProxySchema = object({
  enabled: fallback(boolean(), DEFAULT.enabled),
  type: fallback(picklist(['system', 'custom']), DEFAULT.type),
  host: fallback(string(), DEFAULT.host),
  port: fallback(number(), DEFAULT.port),
  username: fallback(string(), DEFAULT.username),
  /** Only in records older than the secret store. */
  password: fallback(optional(string()), undefined),
})

const storedConfig = storedValue(STORAGE_KEY, StoredProxySchema, () => {
  // Also called for an invalid record.
  if (readText(STORAGE_KEY)) console.error('Failed to load proxy config:', 'the record is invalid')
  return { ...DEFAULT, password: undefined }
})

export function loadProxyConfig(): ProxyConfig {
  const config = storedConfig.read()
  return { ...config, password: readSecret(PASSWORD_SECRET) ?? config.password ?? '' }
}

/** Resolves to `false` if the configuration could not be saved. */
export async function saveProxyConfig({ password, ...config }: ProxyConfig): Promise<boolean> {
  const savingPassword = writeSecretField(PASSWORD_SECRET, password)
  const savingConfig = saveFields(storedConfig, { ...config, password: undefined })
  const isSaved = await isSavedWithSecret(savingConfig, savingPassword)
  if (!isSaved) console.error('Failed to save proxy config:', STORAGE_KEY)
  return isSaved
}

/** Runs at every start. Moves the password of an older record to the secrets. */
export async function moveProxyPasswordToSecrets() {
  const { password, ...config } = storedConfig.read()
  if (!password) return
  // An existing secret is newer: only earlier versions, and so their backups, have the password in the record.
  const isSaved = await writeSecret(PASSWORD_SECRET, readSecret(PASSWORD_SECRET) ?? password)
  if (isSaved) await storedConfig.write({ ...config, password: undefined })
}
