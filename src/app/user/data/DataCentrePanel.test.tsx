import { openDB } from 'idb'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { moveLoginsToSecrets } from '@/features/tools/terminal/savedConnections'
import { addEntry, changeVault, createVault, openVault } from '@/features/tools/vault/passwordVault'
import { deleteDeviceFolder } from '@/platform/deviceFiles'
import { readText, replaceStore, storedKeys, writeText } from '@/platform/keyValueStore'
import { clearSecrets, openSecrets, readSecret, writeSecret } from '@/platform/secretStore'
import { getProfile, saveMigratedProfile, updateProfile } from '@/services/profile/profileStore'
import { moveAccountsToSecrets } from '@/services/vault/totpAccounts'
import { Notices } from '@/ui/notices'
import { DataCentrePanel } from './DataCentrePanel'

vi.mock('@/platform/deviceFiles', { spy: true })

// Stops the timer that would reload the page, and so end the test.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout'] }))
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const open = () =>
  render(
    <>
      <DataCentrePanel profile={getProfile()} onUpdateProfile={updateProfile} onNavigate={() => {}} />
      <Notices />
    </>,
  )

const clearData = async ({ getByRole }: Awaited<ReturnType<typeof open>>) => {
  await getByRole('button', { name: '清空', exact: true }).click()
  // By keyboard, as the app ignores a second tap so soon after the first.
  ;((await getByRole('button', { name: '清空数据' }).findElement()) as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
}

/** Simulates choosing a file in the system's file picker. */
const choose = (content: string) =>
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementationOnce(function (this: HTMLInputElement) {
    const chosen = new DataTransfer()
    chosen.items.add(new File([content], 'backup.json'))
    this.files = chosen.files
    this.dispatchEvent(new Event('change'))
  })

test('a backup restores its entries and keeps others; an invalid one changes nothing', async () => {
  const createObjectURL = vi.spyOn(URL, 'createObjectURL')
  saveMigratedProfile()
  await writeText('diary', '["第一天"]')
  await writeText('set_aside:customAIModels:1', '[{"API_KEY":"sk-\\"1","id":5}]')
  const screen = await open()
  await screen.getByRole('button', { name: '导出' }).click()
  await expect.element(screen.getByRole('status')).toHaveTextContent('数据导出成功')
  const backup = await (createObjectURL.mock.lastCall![0] as Blob).text()
  expect(JSON.parse(backup)['set_aside:customAIModels:1']).toBe('[{"API_KEY":"","id":5}]')

  await writeText('diary', '[]')
  await writeText('mood', '好')
  choose('{"diary":')
  await screen.getByRole('button', { name: '导入' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('导入失败：备份文件不是标准 JSON。')
  expect(readText('diary')).toBe('[]')

  vi.spyOn(Blob.prototype, 'arrayBuffer').mockRejectedValueOnce(new DOMException('', 'NotReadableError'))
  choose(backup)
  await screen.getByRole('button', { name: '导入' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('导入失败：文件读取出错')

  choose(backup)
  await screen.getByRole('button', { name: '导入' }).click()
  await expect.element(screen.getByRole('status')).toHaveTextContent('数据导入成功')
  expect([readText('diary'), readText('mood')]).toEqual(['["第一天"]', '好'])
  await expect.element(screen.getByRole('button', { name: '导入' })).toBeDisabled()
})

test('exports 2FA secrets and passwords only encrypted, and never logs them', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const createObjectURL = vi.spyOn(URL, 'createObjectURL')
  await openSecrets()
  saveMigratedProfile()
  await writeText('twoFactorAccounts', '[{"id":"7","name":"邮箱","secret":"GEZDGNBV"}]')
  await writeText('solvane_master_password_hash', 'the digest of vault123')
  await writeText('set_aside:twoFactorAccounts:1', '[{"secret" : "GEZDGNBV')
  await writeText(
    'solvane_ssh_saved_configs_v1',
    '[{"id":"1","host":"a","password":"hunter2","privateKey":"GEZDGNBV"}]',
  )
  const exportedText = () => (createObjectURL.mock.lastCall![0] as Blob).text()
  const screen = await open()
  await screen.getByRole('button', { name: '导出' }).click()
  await expect.element(screen.getByRole('status')).toHaveTextContent('数据导出成功')
  const before = await exportedText()

  await moveAccountsToSecrets()
  await moveLoginsToSecrets()
  const vault = (await createVault('vault123'))!
  await changeVault(vault, addEntry({ name: '银行', value: 'hunter2', notes: '' }))
  await openVault('vault124').catch(() => {})
  await screen.getByRole('button', { name: '导出' }).click()
  await screen.getByLabelText('备份密码 (8位以上数字字母)').fill('backup123')
  await screen.getByRole('button', { name: '加密导出' }).click()
  await expect.element(screen.getByText('两次输入的备份密码不一致')).toBeVisible()
  await screen.getByLabelText('确认备份密码').fill('backup123')
  await screen.getByRole('button', { name: '加密导出' }).click()
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
  const backup = await exportedText()
  expect(Object.keys(JSON.parse(backup)).join()).toMatch(/solvane_password_vault.*solvane_two_factor_backup_\d+/)

  const places = [before, backup, ...storedKeys().map(readText), ...log.mock.calls.flat().map(String)]
  expect(log).toHaveBeenCalled()
  expect(places.join()).not.toMatch(/GEZDGNBV|hunter2|vault12|backup123/)
  await clearSecrets()
})

test.each([
  ['留下这里的', 'newer'],
  ['换成备份里的', 'older'],
])('asks which vault to keep if the backup has a different one: %s', async (answer, stays) => {
  await writeText('solvane_password_vault', 'newer')
  const screen = await open()
  choose(JSON.stringify({ userProfile: '{}', diary: '[]', solvane_password_vault: 'older' }))
  await screen.getByRole('button', { name: '导入' }).click()
  await screen.getByRole('button', { name: answer }).click()
  await expect.element(screen.getByRole('status')).toHaveTextContent('数据导入成功')
  expect([readText('solvane_password_vault'), readText('diary')]).toEqual([stays, '[]'])
})

test('clearing also deletes the chat memory, secrets and music, but keeps the knowledge bases', async () => {
  const databases = ['agent_chat_memory_db', 'tree_hollow_context_db', 'meditation_music_cache_v1', 'solvane_kb_v1']
  const connections = await Promise.all(databases.map((name) => openDB(name, 1)))
  await writeText('diary', '[]')
  await writeSecret('key', 'sk-1')
  const screen = await open()
  await screen.getByRole('button', { name: '清空' }).click()
  await screen.getByRole('button', { name: '保留数据' }).click()
  expect(storedKeys()).toEqual(['diary'])

  await clearData(screen)
  await expect.element(screen.getByRole('status')).toHaveTextContent('已清空本地数据')
  expect([storedKeys(), readSecret('key')]).toEqual([[], undefined])
  expect(deleteDeviceFolder).toHaveBeenCalledWith('meditation_music')
  for (const connection of connections) connection.close()
  const listLeft = async () => {
    const names = (await indexedDB.databases()).map(({ name }) => name)
    return databases.filter((name) => names.includes(name))
  }
  await expect.poll(listLeft).toEqual(['solvane_kb_v1'])
})

test('does not delete the secrets if the records could not be cleared', async () => {
  await writeSecret('key', 'sk-1')
  await replaceStore([], { clear: false })
  const screen = await open()
  await clearData(screen)
  await expect.element(screen.getByRole('alert')).toHaveTextContent('清空失败')
  await expect.element(screen.getByRole('button', { name: '清空' })).toBeEnabled()
  expect(readSecret('key')).toBe('sk-1')
})

test('restarts after clearing the records, even if the rest could not be deleted', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(IDBFactory.prototype, 'deleteDatabase').mockImplementation(() => {
    throw new Error('Internal error')
  })
  await writeText('diary', '[]')
  const screen = await open()
  await clearData(screen)
  await expect.element(screen.getByRole('alert')).toHaveTextContent('对话、密钥或音乐没有全部删除')
  await expect.element(screen.getByRole('button', { name: '清空' })).toBeDisabled()
  expect(storedKeys()).toEqual([])
})

test('reports invalid profile JSON, and restores the corrected one', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: 'JSON 还原' }).click()
  await screen.getByLabelText('用户资料 JSON').fill('{"nickname":"小满"')
  await screen.getByRole('button', { name: '还原', exact: true }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('JSON 解析失败')
  await screen.getByRole('button', { name: '取消' }).click()
  await screen.getByRole('button', { name: 'JSON 还原' }).click()
  await screen.getByLabelText('用户资料 JSON').fill('{"nickname":"小满"}')
  await screen.getByRole('button', { name: '还原', exact: true }).click()
  await expect.element(screen.getByRole('status')).toHaveTextContent('用户数据已还原：更新 1 项')
  expect(getProfile().nickname).toBe('小满')
})
