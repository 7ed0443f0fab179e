import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { clearSecrets, openSecrets } from '@/platform/secretStore'
import { totpAccounts } from '@/services/vault/totpAccounts'
import { Notices } from '@/ui/notices'
import { PasswordVaultScreen } from './PasswordVaultScreen'
import { addEntry, changeVault, createVault, openVault } from './passwordVault'
import { TwoFactorScreen } from './TwoFactorScreen'

const SECRET = 'GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ'

beforeEach(async () => {
  await openSecrets()
  await clearSecrets()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const open = (Screen: typeof TwoFactorScreen) =>
  render(
    <>
      <Screen onBack={() => {}} />
      <Notices />
    </>,
  )

test('shows the current code, also after the app was in the background', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  vi.setSystemTime(59_000)
  await totpAccounts.write([{ id: '1', name: '邮箱', secret: SECRET }])
  const screen = await open(TwoFactorScreen)
  await expect.element(screen.getByText('287082')).toBeVisible()
  vi.setSystemTime(1_111_111_109_000)
  document.dispatchEvent(new Event('visibilitychange'))
  await expect.element(screen.getByText('081804')).toBeVisible()
})

test('an account with an invalid key has no code to copy, and does not hide the others', async () => {
  await totpAccounts.write([
    { id: '1', name: '坏的', secret: '0189' },
    { id: '2', name: '邮箱', secret: SECRET },
  ])
  const screen = await open(TwoFactorScreen)
  await expect.element(screen.getByRole('button', { name: '复制 坏的' })).toBeDisabled()
  await expect.element(screen.getByRole('button', { name: '复制 邮箱' })).toBeEnabled()
})

test('validates the name and key of a new account, and keeps the draft of a closed form', async () => {
  await totpAccounts.write([])
  const screen = await open(TwoFactorScreen)
  await screen.getByRole('button', { name: '增加新账户' }).click()
  await screen.getByLabelText('密钥 (Secret Key)').fill('GEZD 0189')
  await screen.getByRole('button', { name: '保存账户' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请输入账户名称')
  await screen.getByLabelText('账户名称').fill('邮箱')
  await screen.getByRole('button', { name: '保存账户' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('密钥格式不正确 (Base32)')
  await screen.getByRole('button', { name: '取消' }).click()
  await screen.getByRole('button', { name: '增加新账户' }).click()
  await expect.element(screen.getByLabelText('账户名称')).toHaveValue('邮箱')
  // Keys are often written in groups, in lower case, and with padding.
  await screen.getByLabelText('密钥 (Secret Key)').fill(`${SECRET.toLowerCase().replace('gy', ' gy')}=`)
  await screen.getByRole('button', { name: '保存账户' }).click()
  await expect.element(screen.getByRole('button', { name: '删除 邮箱' })).toBeVisible()
  expect(totpAccounts.read()).toMatchObject([{ name: '邮箱', secret: `${SECRET}=` }])
})

test('creates a vault, saves a password, and opens the vault again only with its password', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const first = await open(PasswordVaultScreen)
  await first.getByLabelText('设置密保').fill('abc12345')
  await first.getByLabelText('确认密保').fill('abc12345')
  await first.getByRole('button', { name: '初始化保管箱' }).click()
  await first.getByRole('button', { name: '添加' }).click()
  await first.getByLabelText('项目名称').fill('邮箱')
  // Not saved yet, as the password is missing.
  await first.getByRole('button', { name: '保存密码' }).click()
  await expect.element(first.getByRole('alert')).toHaveTextContent('请输入名称和密码')
  await first.getByLabelText('密码内容').fill('hunter2')
  await first.getByRole('button', { name: '保存密码' }).click()
  await expect.element(first.getByText('添加成功')).toBeVisible()
  await first.unmount()

  const screen = await open(PasswordVaultScreen)
  await screen.getByLabelText('主密保').fill('abc12346')
  await screen.getByRole('button', { name: '解锁保管箱' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('密保错误')
  await screen.getByLabelText('主密保').fill('abc12345')
  await screen.getByRole('button', { name: '解锁保管箱' }).click()
  await screen.getByRole('button', { name: '显示 邮箱 的密码' }).click()
  await expect.element(screen.getByText('hunter2')).toBeVisible()
})

test('deletes a password after a confirmation', async () => {
  await changeVault((await createVault('abc12345'))!, addEntry({ name: '邮箱', value: 'hunter2', notes: '' }))
  const screen = await open(PasswordVaultScreen)
  await screen.getByLabelText('主密保').fill('abc12345')
  await screen.getByRole('button', { name: '解锁保管箱' }).click()
  await screen.getByRole('button', { name: '删除 邮箱' }).click()
  await screen.getByRole('button', { name: '删除', exact: true }).click()
  await expect.element(screen.getByText('暂无密码项，点击右上角添加')).toBeVisible()
  expect((await openVault('abc12345'))?.entries).toEqual([])
})
