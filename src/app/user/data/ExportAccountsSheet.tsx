import { useState } from 'react'
import { findPasswordFault } from '@/services/vault/newPassword'
import { Button } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { SecretField } from '@/ui/SecretField'

type ExportAccountsSheetProps = {
  /** Resolves to `true`, or to a message that says why the export failed. */
  onExport: (password: string) => Promise<boolean | string>
  onExportWithout: () => void
  onClose: () => void
}

export function ExportAccountsSheet({ onExport, onExportWithout, onClose }: ExportAccountsSheetProps) {
  const [password, setPassword] = useState('')
  const [repeated, setRepeated] = useState('')
  return (
    <EditorSheet
      title="备份里带上验证密钥？"
      onClose={onClose}
      save={() => findPasswordFault(password, repeated, '备份密码') ?? onExport(password)}
      saveLabel="加密导出"
      cancelButton={<Button onClick={onExportWithout}>不带密钥导出</Button>}
    >
      <p className="text-small text-soft">
        验证器里的账户会用备份密码锁好，再放进文件。换了手机，先导入备份，再到「2FA
        验证器」输入这个密码，验证码就都回来了。密码只有你知道，忘了就打不开。
      </p>
      <SecretField label="备份密码 (8位以上数字字母)" autoFocus value={password} onChange={setPassword} />
      <SecretField label="确认备份密码" value={repeated} onChange={setRepeated} />
    </EditorSheet>
  )
}
