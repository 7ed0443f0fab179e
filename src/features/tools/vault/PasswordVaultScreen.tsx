import { Lock, type LucideIcon, Plus, ShieldCheck } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { findPasswordFault } from '@/services/vault/newPassword'
import { canEncrypt, isWrongPassword } from '@/services/vault/vaultCrypto'
import { Button } from '@/ui/buttons'
import { Form } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { SecretField } from '@/ui/SecretField'
import { EmptyState, ErrorLine } from '@/ui/states'
import { createVault, hasVault, type OpenVault, openVault } from './passwordVault'
import { DoneLine, VaultEntries } from './VaultEntries'

/** The master password and the decrypted entries are only in the state of this screen, and gone when it closes. */
export function PasswordVaultScreen({ onBack }: { onBack: () => void }) {
  const [stage, setStage] = useState<'setup' | 'login'>(hasVault() ? 'login' : 'setup')
  const [opened, setOpened] = useState<{ vault: OpenVault; isNew: boolean }>()
  const [isAdding, setAdding] = useState(false)

  const renderContent = () => {
    if (opened) return <VaultEntries {...opened} isAdding={isAdding} onCloseAdding={() => setAdding(false)} />
    if (!canEncrypt())
      return (
        <EmptyState
          emblem="锁"
          heading="这个页面打不开保管箱"
          text="当前页面不是安全连接，浏览器不提供加密。请在 https 页面或手机应用里使用。"
        />
      )
    if (stage === 'setup')
      return <VaultSetup onOpen={(vault) => setOpened({ vault, isNew: true })} onFound={() => setStage('login')} />
    return <VaultLogin onOpen={(vault) => setOpened({ vault, isNew: false })} onMissing={() => setStage('setup')} />
  }
  return (
    <PageFrame
      title="密码保管箱"
      subtitle="Password Vault"
      onBack={onBack}
      actions={
        opened && (
          <Button small icon={Plus} onClick={() => setAdding(true)}>
            添加
          </Button>
        )
      }
    >
      {renderContent()}
      <PageFooter lines={['SOLVANE VAULT v2.0']} />
    </PageFrame>
  )
}

type VaultHeadingProps = { icon: LucideIcon; heading: string; note: string }

const VaultHeading = ({ icon: Icon, heading, note }: VaultHeadingProps) => (
  <div className="pt-10 pb-8">
    <Icon size={40} strokeWidth={1.25} className="text-soft" />
    <h2 className="mt-4 font-display text-title">{heading}</h2>
    <p className="mt-3 text-small text-soft">{note}</p>
  </div>
)

const SUCCESS_SHOWN_MS = 1500

type VaultSetupProps = {
  onOpen: (vault: OpenVault) => void
  /** Called if another browser tab has created a vault meanwhile. */
  onFound: () => void
}

function VaultSetup({ onOpen, onFound }: VaultSetupProps) {
  const [password, setPassword] = useState('')
  const [repeated, setRepeated] = useState('')
  const [problem, setProblem] = useState('')
  const { once, isRunning: isBusy } = useAsyncAction()
  const [created, setCreated] = useState<OpenVault>()
  const open = useEffectEvent(onOpen)
  useEffect(() => {
    if (!created) return
    const timer = setTimeout(() => open(created), SUCCESS_SHOWN_MS)
    return () => clearTimeout(timer)
  }, [created])

  const handleSetupMasterPassword = async () => {
    const fault = findPasswordFault(password, repeated)
    setProblem(fault ?? '')
    if (fault) return
    try {
      const vault = await createVault(password)
      if (vault) setCreated(vault)
      else onFound()
    } catch {
      setProblem('设置失败，请重试')
    }
  }
  return (
    <>
      <VaultHeading
        icon={ShieldCheck}
        heading="设置您的主密保"
        note="密保用于加密存储的所有密码。请务必牢记，丢失后将无法找回任何数据。所有数据仅保存在您的设备本地。"
      />
      <Form onSubmit={() => once(handleSetupMasterPassword)}>
        <SecretField
          label="设置密保 (8位以上数字字母)"
          placeholder="请输入主密保"
          value={password}
          onChange={setPassword}
        />
        <SecretField label="确认密保" placeholder="请再次输入主密保" value={repeated} onChange={setRepeated} />
        <ErrorLine text={problem} />
        {created && <DoneLine text="密保设置成功！" />}
        <Button kind="primary" type="submit" busy={isBusy} disabled={created !== undefined}>
          {isBusy ? '正在初始化' : '初始化保管箱'}
        </Button>
      </Form>
    </>
  )
}

function VaultLogin({ onOpen, onMissing }: { onOpen: (vault: OpenVault) => void; onMissing: () => void }) {
  const [password, setPassword] = useState('')
  const [problem, setProblem] = useState('')
  const { once, isRunning: isBusy } = useAsyncAction()

  const handleUnlockVault = async () => {
    setProblem('')
    try {
      const vault = await openVault(password)
      if (vault) onOpen(vault)
      else onMissing()
    } catch (error) {
      setProblem(isWrongPassword(error) ? '密保错误' : '验证失败，请重试')
    }
  }
  return (
    <>
      <VaultHeading icon={Lock} heading="身份验证" note="请输入您的主密保以访问密码库" />
      <Form onSubmit={() => once(handleUnlockVault)}>
        <SecretField
          label=""
          aria-label="主密保"
          placeholder="请输入密保"
          autoFocus
          error={problem}
          value={password}
          onChange={setPassword}
        />
        <Button kind="primary" type="submit" busy={isBusy}>
          {isBusy ? '正在解锁' : '解锁保管箱'}
        </Button>
      </Form>
    </>
  )
}
