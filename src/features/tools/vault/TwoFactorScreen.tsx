import { Check, Copy, Plus, Trash2 } from 'lucide-react'
import { useEffect, useMemo, useState } from 'react'
import { canPersistSecrets } from '@/platform/secretStore'
import { saveRecord } from '@/platform/storedValue'
import {
  encryptedAccountKeys,
  removeAccount,
  seedDemoAccount,
  type TotpAccount,
  totpAccounts,
} from '@/services/vault/totpAccounts'
import { Button, IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextArea, TextField } from '@/ui/fields'
import { useClock } from '@/ui/hooks/useClock'
import { useStored } from '@/ui/hooks/useStored'
import { Figure } from '@/ui/measures'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { TYPED_AS_IS } from '@/ui/SecretField'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { EmptyState } from '@/ui/states'
import { LockedAccounts } from './LockedAccounts'
import { getPeriod, getSecondsLeft, isBase32Secret, NO_CODE, normalizeSecret, refreshCodes } from './totp'
import { useCopyToClipboard } from './useCopyToClipboard'

const EMPTY_DRAFT = { name: '', secret: '' }

export function TwoFactorScreen({ onBack }: { onBack: () => void }) {
  useEffect(seedDemoAccount, [])
  const accounts = useStored(totpAccounts)
  const locked = useStored(encryptedAccountKeys)
  const period = useClock(getPeriod)
  const codes = useMemo(() => refreshCodes(accounts, period), [accounts, period])
  const { copiedId, copy } = useCopyToClipboard()
  const [isAdding, setAdding] = useState(false)
  // Not a `useDraft`, which would keep the secret key after the screen closes.
  const [draft, setDraft] = useState(EMPTY_DRAFT)
  const openForm = () => setAdding(true)

  const saveAccount = async () => {
    if (!draft.name.trim()) return '请输入账户名称'
    if (!isBase32Secret(draft.secret)) return '密钥格式不正确 (Base32)'
    const account = { id: String(Date.now()), name: draft.name, secret: normalizeSecret(draft.secret) }
    const isSaved = await saveRecord(totpAccounts, account, 'last')
    if (isSaved) setDraft(EMPTY_DRAFT)
    return isSaved
  }
  return (
    <PageFrame
      title="2FA 验证器"
      subtitle="Two-Factor Auth"
      onBack={onBack}
      actions={
        <Button small icon={Plus} onClick={openForm}>
          添加
        </Button>
      }
    >
      <p className="mt-5 text-small text-soft">
        2FA（双重身份验证）通过动态验证码为您的账户提供额外安全保障。本工具完全在本地运行，您的密钥不会上传到任何服务器。
      </p>
      {locked.map((key) => (
        <LockedAccounts key={key} storeKey={key} />
      ))}
      {accounts.length === 0 ? (
        <EmptyState emblem="码" heading="暂无验证账户，请点击右上角添加" />
      ) : (
        <Rows as="ul" className="mt-5 border-line border-y">
          {accounts.map((account) => (
            <AccountRow
              key={account.id}
              account={account}
              code={codes.get(account.id) ?? NO_CODE}
              copied={account.id === copiedId}
              onCopy={copy}
            />
          ))}
        </Rows>
      )}
      <Button icon={Plus} className="mt-6 w-full" onClick={openForm}>
        增加新账户
      </Button>
      <section className="mt-section">
        <SectionHead title="安全提醒" />
        <p className="text-small text-soft">
          本工具数据存储在当前浏览器的本地缓存中。清理浏览器缓存或更换设备会导致数据丢失，请务必备份您的原始密钥（Secret
          Key）。
        </p>
      </section>
      <PageFooter lines={['SOLVANE 2FA TOOL v1.1']} />
      {isAdding && (
        <EditorSheet title="添加账户" onClose={() => setAdding(false)} save={saveAccount} saveLabel="保存账户">
          <TextField
            label="账户名称"
            placeholder="如：GitHub, Google, 公司OA"
            autoFocus
            autoComplete="off"
            value={draft.name}
            onChange={(name) => setDraft({ ...draft, name })}
          />
          <TextArea
            {...TYPED_AS_IS}
            label="密钥 (Secret Key)"
            showLabel
            placeholder="请输入 Base32 格式密钥"
            className="font-mono"
            rows={3}
            value={draft.secret}
            onChange={(secret) => setDraft({ ...draft, secret })}
          />
          {!canPersistSecrets() && (
            <p className="text-ochre text-small">当前页面不是安全连接，账户只保留到应用关闭为止。</p>
          )}
        </EditorSheet>
      )}
    </PageFrame>
  )
}

const ENDS_SOON_SECONDS = 5

type AccountRowProps = {
  account: TotpAccount
  code: string
  copied: boolean
  onCopy: (id: string, code: string) => void
}

function AccountRow({ account, code, copied, onCopy }: AccountRowProps) {
  const { id, name } = account
  const secondsLeft = useClock(getSecondsLeft)
  const copy = () => {
    if (code !== NO_CODE) onCopy(id, code)
  }
  const remove = async () => {
    if (!(await askToDelete('确定要删除这组验证密钥吗？', name))) return
    await alertIfNotSaved(removeAccount(account), DATA_UNCHANGED)
  }
  return (
    <Row as="li" className="flex-wrap gap-y-0">
      <span className="flex w-full items-baseline gap-3 text-small">
        <span className="min-w-0 flex-1 truncate text-soft">{name}</span>
        <span className={`nums ${secondsLeft <= ENDS_SOON_SECONDS ? 'animate-breathe text-cinnabar' : 'text-faint'}`}>
          {secondsLeft}s
        </span>
      </span>
      <button type="button" className="flex-1 text-left" aria-label={`${name} 验证码 ${code}`} onClick={copy}>
        <Figure size="display" className="tracking-wider">
          {code}
        </Figure>
      </button>
      <IconButton
        icon={copied ? Check : Copy}
        label={copied ? `已复制 ${name}` : `复制 ${name}`}
        className={copied ? 'text-jade' : ''}
        disabled={code === NO_CODE}
        onClick={copy}
      />
      <IconButton icon={Trash2} label={`删除 ${name}`} size={18} className="at-edge" onClick={remove} />
    </Row>
  )
}
