import { beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { VAULT_STORAGE_KEY, vaultCrypto } from '@/services/vault/vaultCrypto'
import { addEntry, changeVault, createVault, deleteEntry, openVault, searchEntries, updateEntry } from './passwordVault'

const PASSWORD = 'abc12345'
const entry = (name: string) => addEntry({ name, value: 'x', notes: '' })
const namesStored = async (password = PASSWORD) => (await openVault(password))!.entries.map(({ name }) => name)

beforeEach(() => {
  resetStoreForTests()
  vi.spyOn(console, 'error').mockImplementation(() => {})
})

test('saves added, changed and deleted entries', async () => {
  const empty = (await createVault(PASSWORD))!
  const one = await changeVault(empty, addEntry({ name: ' 邮箱 ', value: ' x1 ', notes: ' Work@a.cn ' }))
  expect(one.entries).toMatchObject([{ name: '邮箱', value: 'x1', notes: 'Work@a.cn' }])
  const two = await changeVault(one, entry('微信'))
  const edited = await changeVault(two, updateEntry(two.entries[1]!, { ...two.entries[1]!, value: ' x2 ' }))
  expect((await openVault(PASSWORD))!.entries.map(({ name, value }) => name + value)).toEqual(['微信x', '邮箱 x2 '])
  expect(searchEntries(edited.entries, ' work@ ')).toEqual([edited.entries[1]])
  await changeVault(edited, deleteEntry(edited.entries[0]!))
  expect(await namesStored()).toEqual(['邮箱'])
})

test('keeps the changes of two browser tabs', async () => {
  const vault = (await createVault(PASSWORD))!
  await Promise.all([changeVault(vault, entry('一')), changeVault(vault, entry('二'))])
  expect((await namesStored()).toSorted()).toEqual(['一', '二'])

  const [one] = (await openVault(PASSWORD))!.entries
  await changeVault(vault, updateEntry(one!, { ...one!, value: '新密码' }))
  await changeVault(vault, updateEntry(one!, { ...one!, notes: '新备注' }))
  expect((await openVault(PASSWORD))!.entries[0]).toMatchObject({ value: '新密码', notes: '新备注' })
})

test('neither replaces an existing vault, nor changes one that has another password', async () => {
  const vault = (await createVault(PASSWORD))!
  const other = await vaultCrypto.encrypt({}, 'other123')
  await writeText(VAULT_STORAGE_KEY, other)
  expect(await createVault(PASSWORD)).toBeUndefined()
  await expect(changeVault(vault, entry('一'))).rejects.toThrow()
  expect(readText(VAULT_STORAGE_KEY)).toBe(other)
  expect(await namesStored('other123')).toEqual([])
})

test('an entry that lacks fields does not hide the others', async () => {
  const passwords = [{ name: '旧' }, { name: '旧二', value: 'x', tag: '工作' }]
  await writeText(VAULT_STORAGE_KEY, await vaultCrypto.encrypt({ passwords }, PASSWORD))
  const { entries } = (await openVault(PASSWORD))!
  expect(entries).toMatchObject([{ name: '旧', value: '', notes: '' }, passwords[1]])
  expect(new Set(entries.map(({ id }) => id)).size).toBe(2)
})
