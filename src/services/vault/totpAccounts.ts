/** The accounts of the authenticator. They are stored as secrets, as their keys generate the user's login codes. */

import { array, type InferOutput, is, object, safeParse, string } from 'valibot'
import { onStoreChange, readText, removeText, storedKeys, writeText } from '@/platform/keyValueStore'
import { canPersistSecrets, moveAsideToSecrets, readSecret, storedSecret, writeSecret } from '@/platform/secretStore'
import { getAsideKey, parseJson, saveChange } from '@/platform/storedValue'
import { withUniqueIds } from '@/utils/ids'
import { vaultCrypto } from './vaultCrypto'

const AccountSchema = object({ id: string(), name: string(), secret: string() })
export type TotpAccount = InferOutput<typeof AccountSchema>

const ACCOUNTS_KEY = 'twoFactorAccounts'
export const totpAccounts = storedSecret<TotpAccount[]>(ACCOUNTS_KEY, array(AccountSchema), () => [])

const DEMO_ACCOUNT: TotpAccount = {
  id: '1',
  name: '演示账号',
  secret: import.meta.env.VITE_TOTP_DEMO_SECRET || 'SOLVANEDEMOKEY27',
}

/** Adds a demo account on first use: if accounts were never stored, and no backup with accounts was imported. */
export function seedDemoAccount() {
  const isFirstUse =
    readSecret(ACCOUNTS_KEY) === undefined &&
    readText(ACCOUNTS_KEY) === undefined &&
    encryptedAccountKeys.read().length === 0
  if (isFirstUse) void totpAccounts.write([DEMO_ACCOUNT])
}

const isSame = (one: TotpAccount) => (other: TotpAccount) => one.name === other.name && one.secret === other.secret

/** Adds missing accounts. Resolves to `false` if saving fails, or if they would be lost when the application closes. */
async function addMissingAccounts(accounts: readonly TotpAccount[]): Promise<boolean> {
  const isSaved = await totpAccounts.change((known) => {
    const missing = accounts.filter((account) => account.secret && !known.some(isSame(account)))
    return withUniqueIds([...known, ...missing])
  })
  return isSaved && canPersistSecrets()
}

// --- backups of earlier versions ----------------------------------------------------------------------------------

/** Backups of earlier versions contain the accounts in plain text. Called at every start, so also after an import. */
export async function moveAccountsToSecrets() {
  await moveAsideToSecrets(ACCOUNTS_KEY)
  const text = readText(ACCOUNTS_KEY)
  if (text === undefined) return
  const list = parseJson(text)
  const accounts = Array.isArray(list) ? list.filter((item) => is(AccountSchema, item)) : []
  const isFullyValid = Array.isArray(list) && accounts.length === list.length
  // Otherwise, invalid entries would be lost.
  const isRestSaved = isFullyValid || (await writeSecret(getAsideKey(ACCOUNTS_KEY, text), text))
  const areAccountsSaved = await addMissingAccounts(accounts)
  if (areAccountsSaved && isRestSaved) await removeText(ACCOUNTS_KEY)
}

/** Also removes the account from a plain-text list not yet moved to the secrets: the next start would restore it. */
export async function removeAccount(account: TotpAccount): Promise<boolean> {
  const isSaved = await saveChange(totpAccounts, (accounts) => accounts.filter(({ id }) => id !== account.id))
  const plainTextAccounts = parseJson(readText(ACCOUNTS_KEY))
  if (!isSaved || !Array.isArray(plainTextAccounts)) return isSaved
  const others = plainTextAccounts.filter((item) => !is(AccountSchema, item) || !isSame(account)(item))
  return writeText(ACCOUNTS_KEY, JSON.stringify(others))
}

// --- encrypted accounts in backups --------------------------------------------------------------------------------

const BACKUP_KEY_PREFIX = 'solvane_two_factor_backup_'

/** The accounts to export: all but the demo account. */
export const getExportableAccounts = () => totpAccounts.read().filter((account) => !isSame(DEMO_ACCOUNT)(account))

/** Returns a backup entry with the accounts, encrypted with the password. */
export const encryptAccounts = async (password: string): Promise<[key: string, blob: string]> => [
  BACKUP_KEY_PREFIX + Date.now(),
  await vaultCrypto.encrypt({ accounts: getExportableAccounts() }, password),
]

/** Cached, as `useStored` needs the same array while the keys are the same. */
let cachedKeys: readonly string[] = []

/** The keys of imported backup entries with accounts that the user has yet to decrypt. */
export const encryptedAccountKeys = {
  read() {
    const keys = storedKeys().filter((key) => key.startsWith(BACKUP_KEY_PREFIX))
    if (keys.join() !== cachedKeys.join()) cachedKeys = keys
    return cachedKeys
  },
  subscribe: onStoreChange,
}

const BackupSchema = object({ accounts: array(AccountSchema) })

/** Adds the accounts of a backup entry, then deletes it. Rejects if the password is wrong; `false` if saving fails. */
export async function restoreEncryptedAccounts(key: string, password: string): Promise<boolean> {
  const contents = safeParse(BackupSchema, await vaultCrypto.decrypt(readText(key) ?? '', password))
  if (!contents.success) throw new Error('The backup contains no accounts')
  const areAccountsSaved = await addMissingAccounts(contents.output.accounts)
  return areAccountsSaved && removeText(key)
}
