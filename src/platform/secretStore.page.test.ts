import { openDB } from 'idb'
import { array, object, string } from 'valibot'
import { afterEach, expect, test, vi } from 'vitest'
import { closeBrowserTabs, openBrowserTab } from '@/test/browserTab'
import { saveRecord } from './storedValue'

type SecretStore = typeof import('./secretStore')
const moduleUrl = new URL('./secretStore.ts', import.meta.url).href

afterEach(closeBrowserTabs)

/** All tabs have the same vault. */
async function openTab(prepare?: (tab: typeof globalThis) => void) {
  const { window, module: secrets } = await openBrowserTab<SecretStore>(moduleUrl)
  prepare?.(window)
  await secrets.openSecrets()
  return secrets
}

const silenceErrors = ({ console }: typeof globalThis) => {
  console.error = () => {}
}

test('merges the secrets of tabs that open at the same time', async () => {
  const [first, second] = await Promise.all([openTab(), openTab()])
  const saved = await Promise.all([first.writeSecret('kimi', 'sk-1'), second.writeSecret('gemini', 'sk-2')])
  expect(saved).toEqual([true, true])
  await vi.waitFor(() => expect(first.readSecret('gemini')).toBe('sk-2'))
  expect(await first.writeSecret('gemini', '')).toBe(true)

  const next = await openTab()
  expect([next.readSecret('kimi'), next.readSecret('gemini')]).toEqual(['sk-1', undefined])
})

test('new secrets replace a record that cannot be decrypted', async () => {
  await (await openTab()).writeSecret('kimi', 'sk-1')
  const database = await openDB('solvane_secrets')
  await database.put('vault', { iv: new Uint8Array(12), data: new Uint8Array(40) }, 'record')
  database.close()
  const tab = await openTab(silenceErrors)
  expect(tab.readSecret('kimi')).toBeUndefined()
  expect(await tab.writeSecret('gemini', 'sk-2')).toBe(true)
  expect((await openTab()).getSecretNames()).toEqual(['gemini'])
})

/** Saves a secret, and opens a tab that can't read the vault. */
async function openTabWithUnreadableVault() {
  await (await openTab()).writeSecret('kimi', 'sk-1')
  return openTab((window) => {
    silenceErrors(window)
    window.IDBObjectStore.prototype.get = () => {
      throw new Error('Internal error')
    }
  })
}

test('does not overwrite a vault that cannot be read, but can clear it', async () => {
  const tab = await openTabWithUnreadableVault()
  expect(await tab.writeSecret('gemini', 'sk-2')).toBe(false)
  expect(await tab.writeSecret('kimi', '')).toBe(false)
  expect((await openTab()).getSecretNames()).toEqual(['kimi'])
  await tab.clearSecrets()
  expect((await openTab()).getSecretNames()).toEqual([])
})

test('an empty field does not delete a secret that could not be read, which is no failure', async () => {
  const tab = await openTabWithUnreadableVault()
  expect(await tab.writeSecretField('kimi', '')).toBe(true)
  expect((await openTab()).getSecretNames()).toEqual(['kimi'])
})

test('saves a secret on the second try if the first one failed', async () => {
  let isFull = true
  const tab = await openTab((window) => {
    silenceErrors(window)
    const { put } = window.IDBObjectStore.prototype
    window.IDBObjectStore.prototype.put = function (value, key) {
      if (isFull) throw new DOMException('full', 'QuotaExceededError')
      return put.call(this, value, key)
    }
  })
  expect(await tab.writeSecret('kimi', 'sk-1')).toBe(false)
  isFull = false
  expect(await tab.writeSecret('kimi', 'sk-1')).toBe(true)
  expect((await openTab()).readSecret('kimi')).toBe('sk-1')
})

/** Simulates iOS, which closes databases in the background: the first transaction of `mode` can't begin. */
const closeBeforeFirst =
  (mode: IDBTransactionMode) =>
  ({ console, IDBDatabase: { prototype } }: typeof globalThis) => {
    console.warn = () => {}
    const { transaction } = prototype
    prototype.transaction = function (...args) {
      if (args[1] === mode) {
        prototype.transaction = transaction
        this.close()
        setTimeout(() => this.dispatchEvent(new Event('close')))
      }
      return transaction.apply(this, args)
    }
  }

test('reads and saves secrets even if the database closes meanwhile', async () => {
  await (await openTab()).writeSecret('kimi', 'sk-1')
  expect((await openTab(closeBeforeFirst('readonly'))).readSecret('kimi')).toBe('sk-1')
  expect(await (await openTab(closeBeforeFirst('readwrite'))).writeSecret('gemini', 'sk-2')).toBe(true)
  expect((await openTab()).getSecretNames()).toEqual(['kimi', 'gemini'])
})

test('clearing renews the encryption key', async () => {
  const readVault = async () => {
    const database = await openDB('solvane_secrets')
    const [key, { iv, data }] = [await database.get('vault', 'key'), await database.get('vault', 'record')]
    database.close()
    return { key, decryptWith: (other: CryptoKey) => crypto.subtle.decrypt({ name: 'AES-GCM', iv }, other, data) }
  }
  const tab = await openTab()
  await tab.writeSecret('kimi', 'sk-1')
  const { key } = await readVault()
  await tab.clearSecrets()
  await tab.writeSecret('kimi', 'sk-1')
  const renewed = await readVault()
  await renewed.decryptWith(renewed.key)
  await expect(renewed.decryptWith(key)).rejects.toThrow()
})

const getAccounts = ({ storedSecret }: SecretStore) =>
  storedSecret('accounts', array(object({ id: string() })), () => [])

test('a secret list notifies other tabs of its own changes, but not of those to other secrets', async () => {
  const [first, second] = [await openTab(), await openTab()]
  const sameAccounts = getAccounts(second)
  const listener = vi.fn()
  sameAccounts.subscribe(listener)
  await first.writeSecret('gemini', 'sk-3')
  expect(await saveRecord(getAccounts(first), { id: '1' })).toBe(true)
  await vi.waitFor(() => expect(sameAccounts.read()).toEqual([{ id: '1' }]))
  expect(listener).toHaveBeenCalledOnce()
})

test('sets an invalid secret list aside as a secret', async () => {
  const tab = await openTab()
  await tab.writeSecret('accounts', '[{"id":')
  expect(getAccounts(tab).read()).toEqual([])
  const aside = tab.getSecretNames().find((name: string) => name.startsWith('set_aside:accounts'))
  expect(tab.readSecret(aside!)).toBe('[{"id":')
})

test('keeps a secret list in memory if there is no vault', async () => {
  const tab = await openTab((window) => Object.defineProperty(window.crypto, 'subtle', { value: undefined }))
  const accounts = getAccounts(tab)
  expect(await saveRecord(accounts, { id: '1' })).toBe(true)
  expect(accounts.read()).toEqual([{ id: '1' }])
})

test('does not overwrite a list that could not be read', async () => {
  await getAccounts(await openTab()).write([{ id: '1' }])
  let isFailing = true
  const tab = await openTab((window) => {
    silenceErrors(window)
    const { get } = window.IDBObjectStore.prototype
    window.IDBObjectStore.prototype.get = function (key) {
      if (isFailing) throw new Error('Internal error')
      return get.call(this, key)
    }
  })
  const accounts = getAccounts(tab)
  isFailing = false
  // This attempt fails, but reads the vault again.
  expect(await saveRecord(accounts, { id: '2' })).toBe(false)
  await vi.waitFor(() => expect(accounts.read()).toEqual([{ id: '1' }]))
  expect(await saveRecord(accounts, { id: '2' })).toBe(true)
  expect(getAccounts(await openTab()).read()).toEqual([{ id: '2' }, { id: '1' }])
})
