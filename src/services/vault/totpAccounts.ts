import { array, type InferOutput, is, object, safeParse, string } from 'valibot'
import { onStoreChange, readText, removeText, storedKeys, writeText } from '@/platform/keyValueStore'
import { canPersistSecrets, moveAsideToSecrets, readSecret, storedSecret, writeSecret } from '@/platform/secretStore'
import { keepChange, nameAside, parseJson } from '@/platform/storedValue'
import { withOwnIds } from '@/utils/ids'
import { vaultCrypto } from './vaultCrypto'

/** The accounts of the authenticator. Whoever reads their keys can sign in as the person, so they lie among the secrets. */

const AccountSchema = object({ id: string(), name: string(), secret: string() })
export type TotpAccount = InferOutput<typeof AccountSchema>

const NAME = 'twoFactorAccounts'
export const totpAccounts = storedSecret<TotpAccount[]>(NAME, array(AccountSchema), () => [])

const DEMO_ACCOUNT: TotpAccount = {
  id: '1',
  name: '演示账号',
  secret: import.meta.env.VITE_TOTP_DEMO_SECRET || 'SOLVANEDEMOKEY27',
}

/** Shows a first account where none was ever stored or restored. */
export function seedDemoAccount() {
  const isFirstUse =
    readSecret(NAME) === undefined && readText(NAME) === undefined && encryptedAccountKeys.read().length === 0
  if (isFirstUse) void totpAccounts.write([DEMO_ACCOUNT])
}

const isSame = (one: TotpAccount) => (other: TotpAccount) => one.name === other.name && one.secret === other.secret

/** Adds those that are not there yet; the answer tells whether all are kept for good. */
async function joinAccounts(accounts: readonly TotpAccount[]): Promise<boolean> {
  const isNew = (known: TotpAccount[]) => (account: TotpAccount) => account.secret && !known.some(isSame(account))
  const kept = await totpAccounts.change((known) => withOwnIds([...known, ...accounts.filter(isNew(known))]))
  return kept && canPersistSecrets()
}

// --- backups of earlier versions ----------------------------------------------------------------------------------

/** They bring the accounts in plain text. Runs at every start, and so after every import. */
export async function moveAccountsToSecrets() {
  await moveAsideToSecrets(NAME)
  const text = readText(NAME)
  if (text === undefined) return
  const list = parseJson(text)
  const accounts = Array.isArray(list) ? list.filter((item) => is(AccountSchema, item)) : []
  const isWhole = Array.isArray(list) && accounts.length === list.length
  const keptRest = isWhole || (await writeSecret(nameAside(NAME, text), text))
  if ((await joinAccounts(accounts)) && keptRest) await removeText(NAME)
}

/** Also out of a list that still waits in the store, from which the account would come back. */
export async function removeAccount(account: TotpAccount): Promise<boolean> {
  const kept = await keepChange(totpAccounts, (accounts) => accounts.filter(({ id }) => id !== account.id))
  const waiting = parseJson(readText(NAME))
  if (!kept || !Array.isArray(waiting)) return kept
  const others = waiting.filter((item) => !is(AccountSchema, item) || !isSame(account)(item))
  return writeText(NAME, JSON.stringify(others))
}

// --- the way to another device ------------------------------------------------------------------------------------

const LOCKED = 'solvane_two_factor_backup_'

/** The accounts that a backup would take along. */
export const accountsToTake = () => totpAccounts.read().filter((account) => !isSame(DEMO_ACCOUNT)(account))

/** An entry for a backup that holds the accounts, and opens with the password. */
export const encryptAccounts = async (password: string): Promise<[key: string, blob: string]> => [
  LOCKED + Date.now(),
  await vaultCrypto.encrypt({ accounts: accountsToTake() }, password),
]

let lockedKeys: readonly string[] = []

/** The keys of those entries that an import has brought and nobody has opened yet. */
export const encryptedAccountKeys = {
  read() {
    const keys = storedKeys().filter((key) => key.startsWith(LOCKED))
    if (keys.join() !== lockedKeys.join()) lockedKeys = keys
    return lockedKeys
  },
  subscribe: onStoreChange,
}

const LockedSchema = object({ accounts: array(AccountSchema) })

/** Adds the accounts of such an entry, which goes only once they are kept; the answer tells whether they are. */
export async function restoreEncryptedAccounts(key: string, password: string): Promise<boolean> {
  const contents = safeParse(LockedSchema, await vaultCrypto.decrypt(readText(key) ?? '', password))
  if (!contents.success) throw new Error('The backup holds no accounts')
  return (await joinAccounts(contents.output.accounts)) && removeText(key)
}
