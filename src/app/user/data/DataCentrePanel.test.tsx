import { openDB } from 'idb'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { moveLoginsToSecrets } from '@/features/tools/terminal/savedConnections'
import { addEntry, changeVault, createVault, openVault } from '@/features/tools/vault/passwordVault'
import { deleteDeviceFolder } from '@/platform/deviceFiles'
import { readText, replaceStore, storedKeys, writeText } from '@/platform/keyValueStore'
import { clearSecrets, openSecrets, readSecret, writeSecret } from '@/platform/secretStore'
import { getProfile, saveMigratedProfile, updateProfile } from '@/services/profile/profileStore'
import { moveAccountsToSecrets } from '@/services/vault/totpAccounts'
import { chooseNextFile } from '@/test/filePicker'
import { Notices } from '@/ui/notices'
import { DataCentrePanel } from './DataCentrePanel'

vi.mock('@/platform/deviceFiles', { spy: true })

/** Returns the content of the file that was exported last. */
let readExportedFile: () => Promise<string>

beforeEach(() => {
  // Stops the timer that would reload the page, and so end the test.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  const createObjectURL = vi.spyOn(URL, 'createObjectURL')
  readExportedFile = () => (createObjectURL.mock.lastCall![0] as Blob).text()
})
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

type Screen = Awaited<ReturnType<typeof open>>

const exportData = async ({ getByRole }: Screen) => {
  await getByRole('button', { name: '导出' }).click()
  await expect.element(getByRole('status')).toHaveTextContent('数据导出成功')
  return readExportedFile()
}

const clearData = async ({ getByRole }: Screen) => {
  await getByRole('button', { name: '清空', exact: true }).click()
  // By keyboard, as the app ignores a second tap so soon after the first.
  ;((await getByRole('button', { name: '清空数据' }).findElement()) as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
}

const importData = async ({ getByRole }: Screen, content: string) => {
  chooseNextFile(new File([content], 'backup.json'))
  await getByRole('button', { name: '导入' }).click()
}

test('a backup restores its entries, and keeps others', async () => {
  // An import rejects files without a profile.
  saveMigratedProfile()
  await writeText('diary', '["第一天"]')
  const screen = await open()
  const backup = await exportData(screen)

  await writeText('diary', '[]')
  await writeText('mood', '好')
  await importData(screen, backup)
  await expect.element(screen.getByRole('status')).toHaveTextContent('数据导入成功')
  expect([readText('diary'), readText('mood')]).toEqual(['["第一天"]', '好'])
  // Until the page reloads.
  await expect.element(screen.getByRole('button', { name: '导入' })).toBeDisabled()
})

test('an invalid or unreadable backup changes nothing', async () => {
  await writeText('diary', '[]')
  const screen = await open()
  await importData(screen, '{"diary":')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('导入失败：备份文件不是标准 JSON。')

  vi.spyOn(Blob.prototype, 'arrayBuffer').mockRejectedValueOnce(new DOMException('', 'NotReadableError'))
  await importData(screen, '{"userProfile":"{}","diary":"[1]"}')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('导入失败：文件读取出错')
  expect(readText('diary')).toBe('[]')
})

test('exports no AI keys, not even those in invalid data that was set aside, and no logins for the SSH gateway', async () => {
  await writeText('set_aside:customAIModels:1', '[{"API_KEY":"sk-\\"1","id":5}]')
  await writeText('solvane_ssh_gateway_url', 'wss://me:secret@gateway.example')
  const backup = await exportData(await open())
  expect(JSON.parse(backup)['set_aside:customAIModels:1']).toBe('[{"API_KEY":"","id":5}]')
  expect(backup).not.toContain('me:secret')
})

test('exports 2FA secrets and passwords only encrypted, and never logs them', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  await openSecrets()
  onTestFinished(clearSecrets)
  await writeText('twoFactorAccounts', '[{"id":"7","name":"邮箱","secret":"GEZDGNBV"}]')
  await writeText('solvane_master_password_hash', 'the digest of vault123')
  await writeText('set_aside:twoFactorAccounts:1', '[{"secret" : "GEZDGNBV')
  await writeText(
    'solvane_ssh_saved_configs_v1',
    '[{"id":"1","host":"a","password":"hunter2","privateKey":"GEZDGNBV"}]',
  )
  const screen = await open()
  // Earlier versions saved secrets with the records.
  const before = await exportData(screen)

  await moveAccountsToSecrets()
  await moveLoginsToSecrets()
  const vault = (await createVault('vault123'))!
  await changeVault(vault, addEntry({ name: '银行', value: 'hunter2', notes: '' }))
  // Logs that the password is wrong.
  await openVault('vault124').catch(() => {})
  await screen.getByRole('button', { name: '导出' }).click()
  await screen.getByLabelText('备份密码 (8位以上数字字母)').fill('backup123')
  await screen.getByRole('button', { name: '加密导出' }).click()
  // The password must be entered twice.
  await expect.element(screen.getByText('两次输入的备份密码不一致')).toBeVisible()
  await screen.getByLabelText('确认备份密码').fill('backup123')
  await screen.getByRole('button', { name: '加密导出' }).click()
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
  const backup = await readExportedFile()
  expect(Object.keys(JSON.parse(backup)).join()).toMatch(/solvane_password_vault.*solvane_two_factor_backup_\d+/)

  const places = [before, backup, ...storedKeys().map(readText), ...log.mock.calls.flat().map(String)]
  expect(log).toHaveBeenCalled()
  expect(places.join()).not.toMatch(/GEZDGNBV|hunter2|vault12[34]|backup123/)
})

test.each([
  ['留下这里的', 'newer'],
  ['换成备份里的', 'older'],
])('asks which vault to keep if the backup has a different one: %s', async (answer, stays) => {
  await writeText('solvane_password_vault', 'newer')
  const screen = await open()
  await importData(screen, JSON.stringify({ userProfile: '{}', diary: '[]', solvane_password_vault: 'older' }))
  await screen.getByRole('button', { name: answer }).click()
  await expect.element(screen.getByRole('status')).toHaveTextContent('数据导入成功')
  expect([readText('solvane_password_vault'), readText('diary')]).toEqual([stays, '[]'])
})

test('clearing, once confirmed, also deletes chat memory, secrets and music, but not the knowledge bases', async () => {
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
  // After an import, nothing can be saved or cleared until the application restarts.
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

test('reports invalid profile JSON, keeps it when the dialog closes, and restores the corrected one', async () => {
  const screen = await open()
  const field = screen.getByLabelText('用户资料 JSON')
  await screen.getByRole('button', { name: 'JSON 还原' }).click()
  await field.fill('{"nickname":"小满"')
  await screen.getByRole('button', { name: '还原', exact: true }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('JSON 解析失败')
  await screen.getByRole('button', { name: '取消' }).click()
  await screen.getByRole('button', { name: 'JSON 还原' }).click()
  await expect.element(field).toHaveValue('{"nickname":"小满"')
  await field.fill('{"nickname":"小满"}')
  await screen.getByRole('button', { name: '还原', exact: true }).click()
  await expect.element(screen.getByRole('status')).toHaveTextContent('用户数据已还原：更新 1 项')
  expect(getProfile().nickname).toBe('小满')
})
