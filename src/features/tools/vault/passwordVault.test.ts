import { beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { VAULT_STORAGE_KEY, vaultCrypto } from '@/services/vault/vaultCrypto'
import { addEntry, changeVault, createVault, deleteEntry, openVault, searchEntries, updateEntry } from './passwordVault'

const PASSWORD = 'abc12345'
const addNamed = (name: string) => addEntry({ name, value: 'x', notes: '' })
const readStoredNames = async (password = PASSWORD) => (await openVault(password))!.entries.map(({ name }) => name)

beforeEach(() => {
  resetStoreForTests()
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

test('saves added, changed and deleted entries', async () => {
  const withOne = await changeVault((await createVault(PASSWORD))!, addNamed('邮箱'))
  const withTwo = await changeVault(withOne, addNamed('微信'))
  const edited = await changeVault(withTwo, updateEntry(withTwo.entries[1]!, { ...withTwo.entries[1]!, value: 'x2' }))
  expect((await openVault(PASSWORD))!.entries.map(({ name, value }) => name + value)).toEqual(['微信x', '邮箱x2'])
  await changeVault(edited, deleteEntry(edited.entries[0]!))
  expect(await readStoredNames()).toEqual(['邮箱'])
})

test('removes spaces around a new password, but keeps those that an edit adds', async () => {
  const vault = await changeVault(
    (await createVault(PASSWORD))!,
    addEntry({ name: ' 邮箱 ', value: ' x1 ', notes: '' }),
  )
  const entry = vault.entries[0]!
  expect(entry).toMatchObject({ name: '邮箱', value: 'x1' })
  const edited = await changeVault(vault, updateEntry(entry, { ...entry, value: 'x1 ' }))
  expect(edited.entries[0]?.value).toBe('x1 ')
})

test('finds entries by name and notes, in any letter case', async () => {
  const vault = await changeVault((await createVault(PASSWORD))!, addEntry({ name: 'Mail', value: 'x', notes: '工作' }))
  expect(['mail ', '工作', 'x'].map((search) => searchEntries(vault.entries, search).length)).toEqual([1, 1, 0])
})

test('keeps the entries that two browser tabs add at the same time', async () => {
  const vault = (await createVault(PASSWORD))!
  await Promise.all([changeVault(vault, addNamed('一')), changeVault(vault, addNamed('二'))])
  expect((await readStoredNames()).toSorted()).toEqual(['一', '二'])
})

test('keeps the changes of two browser tabs to different fields of an entry', async () => {
  const vault = await changeVault((await createVault(PASSWORD))!, addNamed('一'))
  const entry = vault.entries[0]!
  await changeVault(vault, updateEntry(entry, { ...entry, value: '新密码' }))
  await changeVault(vault, updateEntry(entry, { ...entry, notes: '新备注' }))
  expect((await openVault(PASSWORD))!.entries[0]).toMatchObject({ value: '新密码', notes: '新备注' })
})

test('neither replaces an existing vault, nor changes one that has another password', async () => {
  const vault = (await createVault(PASSWORD))!
  const other = await vaultCrypto.encrypt({}, 'other123')
  await writeText(VAULT_STORAGE_KEY, other)
  expect(await createVault(PASSWORD)).toBeUndefined()
  await expect(changeVault(vault, addNamed('一'))).rejects.toThrow()
  expect(readText(VAULT_STORAGE_KEY)).toBe(other)
  expect(await readStoredNames('other123')).toEqual([])
})

test('keeps a vault that another browser tab creates while this one encrypts its own', async () => {
  const other = await vaultCrypto.encrypt({}, 'other123')
  const { encrypt } = vaultCrypto
  vi.spyOn(vaultCrypto, 'encrypt').mockImplementationOnce(async (contents, password) => {
    void writeText(VAULT_STORAGE_KEY, other)
    return encrypt(contents, password)
  })
  expect(await createVault(PASSWORD)).toBeUndefined()
  expect(readText(VAULT_STORAGE_KEY)).toBe(other)
})

test('an entry that lacks fields does not hide the others', async () => {
  const passwords = [{ name: '旧' }, { name: '旧二', value: 'x', tag: '工作' }]
  await writeText(VAULT_STORAGE_KEY, await vaultCrypto.encrypt({ passwords }, PASSWORD))
  const { entries } = (await openVault(PASSWORD))!
  expect(entries).toMatchObject([{ name: '旧', value: '', notes: '' }, passwords[1]])
  expect(new Set(entries.map(({ id }) => id)).size).toBe(2)
})
