import { useState } from 'react'
import { removeText } from '@/platform/keyValueStore'
import { restoreEncryptedAccounts } from '@/services/vault/totpAccounts'
import { canEncrypt, isWrongPassword } from '@/services/vault/vaultCrypto'
import { Button, Buttons } from '@/ui/buttons'
import { Form } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { confirmDialog, toast } from '@/ui/notices'
import { Panel } from '@/ui/Panel'
import { SecretField } from '@/ui/SecretField'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'

/** Asks for the password of accounts that were imported with a backup, and adds them. */
export function LockedAccounts({ storeKey }: { storeKey: string }) {
  const [password, setPassword] = useState('')
  const [problem, setProblem] = useState('')
  const { once, isRunning: isOpening } = useAsyncAction()

  const open = async () => {
    try {
      if (await alertIfNotSaved(restoreEncryptedAccounts(storeKey, password), INPUT_STAYS))
        toast('备份里的账户已经加进来')
    } catch (error) {
      setProblem(isWrongPassword(error) ? '备份密码错误' : '这份密钥已经损坏，打不开了。')
    }
  }
  const discard = async () => {
    const confirmed = await confirmDialog({
      title: '放弃这份验证密钥？',
      text: '里面的账户还没有加进来。以后想找回，只能再导入一次备份文件。',
      cancel: '留着',
      confirm: '放弃',
      danger: true,
    })
    if (confirmed) void removeText(storeKey)
  }
  return (
    <Panel as="section" className="mt-5">
      <h2 className="font-display text-heading">备份带来了验证密钥</h2>
      <p className="mt-1 mb-4 text-small text-soft">
        {canEncrypt()
          ? '输入导出时设的备份密码，里面的账户就会加进来。'
          : '当前页面不是安全连接，没法解密。请在 https 页面或手机应用里打开。'}
      </p>
      <Form onSubmit={() => once(open)}>
        {canEncrypt() && (
          <SecretField
            label="备份密码"
            required
            error={problem}
            value={password}
            onChange={(text) => {
              setPassword(text)
              setProblem('')
            }}
          />
        )}
        <Buttons>
          <Button small onClick={discard}>
            放弃
          </Button>
          {canEncrypt() && (
            <Button small type="submit" busy={isOpening}>
              {isOpening ? '正在解锁' : '加入账户'}
            </Button>
          )}
        </Buttons>
      </Form>
    </Panel>
  )
}
