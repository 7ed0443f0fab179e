/*
 * Follows the authenticator accounts between the plain-text key-value store, the secrets and
 * encrypted backup entries. Each test puts data where an earlier version, an import or a first
 * start would leave it, runs one step, and checks both where the accounts are and what remains at
 * the old place. The rule behind most cases is that a source is deleted only after its contents
 * were saved elsewhere.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, storedKeys, writeText } from '@/platform/keyValueStore'
import { clearSecrets, getSecretNames, openSecrets, readSecret } from '@/platform/secretStore'
import {
  encryptAccounts,
  encryptedAccountKeys,
  getExportableAccounts,
  moveAccountsToSecrets,
  removeAccount,
  restoreEncryptedAccounts,
  seedDemoAccount,
  totpAccounts,
} from './totpAccounts'

/**
 * Both accounts have the id 7, so that merging them causes a conflict.
 */
const GITHUB = { id: '7', name: 'GitHub', secret: 'GEZDGNBV' }
const BANK = { id: '7', name: '银行', secret: 'GY3TQOJQ' }
const names = () => totpAccounts.read().map(({ name }) => name)

beforeEach(async () => {
  await openSecrets()
  await clearSecrets()
})
afterEach(() => vi.restoreAllMocks())

test('adds no demo account if a backup with accounts was imported', async () => {
  // The contents don't matter: the prefix of the key alone marks a backup with accounts.
  await writeText('solvane_two_factor_backup_1', 'x')
  seedDemoAccount()
  expect(names()).toEqual([])
})

test('adds the demo account only once, and never exports it', async () => {
  seedDemoAccount()
  expect([names(), getExportableAccounts()]).toEqual([['演示账号'], []])
  // A stored empty list differs from no list, so the demo account doesn't return after its
  // removal.
  await totpAccounts.write([])
  seedDemoAccount()
  expect(names()).toEqual([])
})

test('adds only the missing accounts of an old backup, with a new id if theirs is taken', async () => {
  await totpAccounts.write([GITHUB])
  // GitHub is recognised by name and secret despite its other id, so only the bank is added.
  await writeText('twoFactorAccounts', JSON.stringify([{ ...GITHUB, id: '1' }, BANK]))
  await moveAccountsToSecrets()
  expect(totpAccounts.read()).toEqual([GITHUB, { ...BANK, id: '70' }])
  expect(storedKeys()).toEqual([])
})

test('moves unreadable accounts from the key-value store to the secrets, too', async () => {
  // The second entry doesn't fit the schema, so the whole text is kept as a secret besides the
  // valid account.
  const withInvalidAccount = JSON.stringify([BANK, { id: '8', key: 'no secret' }])
  const truncated = '[{"secret":"GEZ'
  await writeText('twoFactorAccounts', withInvalidAccount)
  await writeText('set_aside:twoFactorAccounts:1', truncated)
  await moveAccountsToSecrets()
  expect(getSecretNames().map(readSecret)).toEqual(expect.arrayContaining([withInvalidAccount, truncated]))
  expect(storedKeys()).toEqual([])
})

test('leaves accounts in the key-value store if saving them as secrets fails, until they are removed', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new Error('Internal error')
  })
  await writeText('twoFactorAccounts', JSON.stringify([GITHUB]))
  await moveAccountsToSecrets()
  // The list is removed only if the accounts were saved, so this copy survives.
  expect(readText('twoFactorAccounts')).toContain('GitHub')
  // `removeAccount` leaves the plain-text list alone if its own save fails, so saving must work
  // again first.
  put.mockRestore()
  await removeAccount(totpAccounts.read()[0]!)
  expect(readText('twoFactorAccounts')).toBe('[]')
})

test('restores encrypted accounts with their password only, and then deletes the backup entry', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await totpAccounts.write([GITHUB])
  const [key, blob] = await encryptAccounts('abc12345')
  // Must follow the encryption, which reads the accounts from the secrets.
  await clearSecrets()
  await writeText(key, blob)
  await expect(restoreEncryptedAccounts(key, 'abc12346')).rejects.toThrow()
  // The entry is still there after a wrong password, so the user can try again.
  expect(encryptedAccountKeys.read()).toEqual([key])
  expect(await restoreEncryptedAccounts(key, 'abc12345')).toBe(true)
  expect([names(), encryptedAccountKeys.read()]).toEqual([['GitHub'], []])
})
