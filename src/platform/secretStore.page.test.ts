import { openDB } from 'idb'
import { afterEach, expect, test, vi } from 'vitest'

type SecretStore = typeof import('./secretStore')
const address = new URL('./secretStore.ts', import.meta.url).href

afterEach(() => {
  for (const frame of document.querySelectorAll('iframe')) frame.remove()
})

/** Each view of the application has its own memory, over the vault that all of them share. */
async function openView(prepare?: (view: typeof globalThis) => void) {
  const frame = document.createElement('iframe')
  document.body.append(frame)
  const view = frame.contentWindow as unknown as typeof globalThis & { eval: (script: string) => Promise<SecretStore> }
  const secrets = await view.eval(`import(${JSON.stringify(address)})`)
  prepare?.(view)
  await secrets.openSecrets()
  return secrets
}

const quiet = ({ console }: typeof globalThis) => {
  console.error = () => {}
}

test('open views keep each other’s secrets, from the first moment on', async () => {
  const [first, second] = await Promise.all([openView(), openView()])
  const kept = await Promise.all([first.writeSecret('kimi', 'sk-1'), second.writeSecret('gemini', 'sk-2')])
  expect(kept).toEqual([true, true])
  await vi.waitFor(() => expect(first.readSecret('gemini')).toBe('sk-2'))
  expect(await first.writeSecret('gemini', '')).toBe(true)

  const next = await openView()
  expect([next.readSecret('kimi'), next.readSecret('gemini')]).toEqual(['sk-1', undefined])
})

test('a record that cannot be decrypted gives way to new secrets', async () => {
  await (await openView()).writeSecret('kimi', 'sk-1')
  const database = await openDB('solvane_secrets')
  await database.put('vault', { iv: new Uint8Array(12), data: new Uint8Array(40) }, 'record')
  database.close()
  const view = await openView(quiet)
  expect(view.readSecret('kimi')).toBeUndefined()
  expect(await view.writeSecret('gemini', 'sk-2')).toBe(true)
  expect((await openView()).secretNames()).toEqual(['gemini'])
})

test('a storage that does not answer is not written over, and can be cleared', async () => {
  await (await openView()).writeSecret('kimi', 'sk-1')
  const view = await openView((window) => {
    quiet(window)
    window.IDBObjectStore.prototype.get = () => {
      throw new Error('Internal error')
    }
  })
  expect(await view.writeSecret('gemini', 'sk-2')).toBe(false)
  expect((await openView()).secretNames()).toEqual(['kimi'])
  await view.clearSecrets()
  expect((await openView()).secretNames()).toEqual([])
})

test('a secret that was refused is kept by a second try', async () => {
  let full = true
  const view = await openView((window) => {
    quiet(window)
    const { put } = window.IDBObjectStore.prototype
    window.IDBObjectStore.prototype.put = function (value, key) {
      if (full) throw new DOMException('full', 'QuotaExceededError')
      return put.call(this, value, key)
    }
  })
  expect(await view.writeSecret('kimi', 'sk-1')).toBe(false)
  full = false
  expect(await view.writeSecret('kimi', 'sk-1')).toBe(true)
  expect((await openView()).readSecret('kimi')).toBe('sk-1')
})

test('clearing renews the encryption key', async () => {
  const readVault = async () => {
    const database = await openDB('solvane_secrets')
    const [key, { iv, data }] = [await database.get('vault', 'key'), await database.get('vault', 'record')]
    database.close()
    return { key, decryptWith: (other: CryptoKey) => crypto.subtle.decrypt({ name: 'AES-GCM', iv }, other, data) }
  }
  const view = await openView()
  await view.writeSecret('kimi', 'sk-1')
  const { key } = await readVault()
  await view.clearSecrets()
  await view.writeSecret('kimi', 'sk-1')
  const renewed = await readVault()
  await renewed.decryptWith(renewed.key)
  await expect(renewed.decryptWith(key)).rejects.toThrow()
})
