import { Check, Copy, Eye, EyeOff, Pencil, Trash2 } from 'lucide-react'
import { type Ref, useCallback, useEffect, useRef, useState } from 'react'
import { onStoreChange } from '@/platform/keyValueStore'
import { VAULT_STORAGE_KEY } from '@/services/vault/vaultCrypto'
import { IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { EditorSheet } from '@/ui/EditorSheet'
import { TextArea, TextField } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { focusSilently } from '@/ui/lostFocus'
import { alertDialog, announce, toast } from '@/ui/notices'
import { onNewElement } from '@/ui/onNewElement'
import { LongRows, RowText } from '@/ui/rows'
import { SearchField } from '@/ui/SearchField'
import { SecretField } from '@/ui/SecretField'
import { EmptyState } from '@/ui/states'
import {
  addEntry,
  changeVault,
  deleteEntry,
  type EntryText,
  type OpenVault,
  refreshVault,
  searchEntries,
  updateEntry,
  type VaultChange,
  type VaultEntry,
} from './passwordVault'
import { useCopyToClipboard } from './useCopyToClipboard'

const NOT_SAVED = '保存失败'
const NOT_FOUND = '没有找到匹配的密码'

/** Follows the stored vault, which another browser tab may change, and applies changes one after another. */
function useOpenVault(opened: OpenVault) {
  const [vault, setVault] = useState(opened)
  const newest = useRef(Promise.resolve(opened))
  /** Runs a step after the previous ones. If it fails, resolves to `false` and leaves the vault as it was. */
  const enqueue = useCallback(async (step: (current: OpenVault) => Promise<OpenVault>): Promise<boolean> => {
    const before = newest.current
    const after = before.then(step)
    newest.current = after.catch(() => before)
    try {
      setVault(await after)
      return true
    } catch (error) {
      console.error('The vault could not be saved or reloaded:', error)
      return false
    }
  }, [])
  useEffect(() => {
    const refresh = () => void enqueue(refreshVault)
    // Another tab may have changed the vault while a screen covered this one.
    refresh()
    return onStoreChange((key, fromOtherTab) => key === VAULT_STORAGE_KEY && fromOtherTab && refresh())
  }, [enqueue])
  const persistVault = (change: VaultChange) => enqueue((current) => changeVault(current, change))
  return { entries: vault.entries, persistVault }
}

const EMPTY_DRAFT: EntryText = { name: '', value: '', notes: '' }

/** The button that created the vault was disabled, so nothing has the focus. */
const focusNewElement = onNewElement(focusSilently)

type VaultEntriesProps = { vault: OpenVault; isNew: boolean; isAdding: boolean; onCloseAdding: () => void }

export function VaultEntries({ vault, isNew, isAdding, onCloseAdding }: VaultEntriesProps) {
  const { entries, persistVault } = useOpenVault(vault)
  const [isWelcoming, setWelcoming] = useState(isNew)
  const [search, setSearch] = useState('')
  // Not a `useDraft`, which would keep the password after the screen closes.
  const [draft, setDraft] = useState(EMPTY_DRAFT)
  const [editing, setEditing] = useState<VaultEntry>()
  const { copiedId, copy } = useCopyToClipboard()
  const shown = searchEntries(entries, search)
  const isNotFound = entries.length > 0 && shown.length === 0
  useOnChange(isNotFound, () => isNotFound && announce(NOT_FOUND))

  /** Resolves to `true`, or to the message for `EditorSheet`. */
  const persist = async (change: VaultChange, success: string) => {
    if (!(await persistVault(change))) return NOT_SAVED
    setWelcoming(false)
    toast(success)
    return true
  }
  const handleAddVaultEntry = async () => {
    if (!draft.name.trim() || !draft.value.trim()) return '请输入名称和密码'
    const outcome = await persist(addEntry(draft), '添加成功')
    if (outcome === true) setDraft(EMPTY_DRAFT)
    return outcome
  }
  const handleUpdateVaultEntry = (before: VaultEntry, edited: VaultEntry) =>
    persist(updateEntry(before, edited), '更新成功')
  const handleDeleteVaultEntry = async (entry: VaultEntry) => {
    const outcome = await persist(deleteEntry(entry), '删除成功')
    if (outcome !== true) void alertDialog(outcome)
  }
  return (
    <>
      {isWelcoming && <DoneLine ref={focusNewElement} text="密保设置成功！" className="my-4" />}
      <SearchField name="搜索密码" placeholder="搜索密码或备注..." value={search} onChange={setSearch} />
      <LongRows
        items={shown}
        draw={(entry) => (
          <EntryRow
            key={entry.id}
            entry={entry}
            copied={entry.id === copiedId}
            onCopy={() => copy(entry.id, entry.value)}
            onEdit={() => setEditing(entry)}
            onDelete={() => handleDeleteVaultEntry(entry)}
          />
        )}
      />
      {entries.length === 0 && <EmptyState fills emblem="密" heading="暂无密码项，点击右上角添加" />}
      {isNotFound && <EmptyState fills emblem="寻" heading={NOT_FOUND} />}
      {isAdding && (
        <EditorSheet title="添加密码" onClose={onCloseAdding} save={handleAddVaultEntry} saveLabel="保存密码">
          <EntryFields
            draft={draft}
            onChange={setDraft}
            placeholders={{
              name: '如：微信、淘宝、公司内网',
              value: '请输入密码',
              notes: '如：用户名、绑定的邮箱等',
            }}
          />
        </EditorSheet>
      )}
      {editing && <EditSheet entry={editing} save={handleUpdateVaultEntry} onClose={() => setEditing(undefined)} />}
    </>
  )
}

type EditSheetProps = {
  entry: VaultEntry
  save: (before: VaultEntry, edited: VaultEntry) => Promise<boolean | string>
  onClose: () => void
}

function EditSheet({ entry, save, onClose }: EditSheetProps) {
  const [draft, setDraft] = useState(entry)
  return (
    <EditorSheet
      title="编辑密码"
      onClose={onClose}
      save={() => save(entry, draft)}
      saveLabel="保存修改"
      changed={draft !== entry}
    >
      <EntryFields draft={draft} onChange={(text) => setDraft({ ...draft, ...text })} />
    </EditorSheet>
  )
}

type EntryFieldsProps = { draft: EntryText; onChange: (draft: EntryText) => void; placeholders?: Partial<EntryText> }

const EntryFields = ({ draft, onChange, placeholders = {} }: EntryFieldsProps) => (
  <>
    <TextField
      label="项目名称"
      autoComplete="off"
      placeholder={placeholders.name}
      value={draft.name}
      onChange={(name) => onChange({ ...draft, name })}
    />
    <SecretField
      label="密码内容"
      revealable
      placeholder={placeholders.value}
      value={draft.value}
      onChange={(value) => onChange({ ...draft, value })}
    />
    <TextArea
      label="备注信息 (可选)"
      showLabel
      rows={3}
      placeholder={placeholders.notes}
      value={draft.notes}
      onChange={(notes) => onChange({ ...draft, notes })}
    />
  </>
)

const MASK = '•'.repeat(12)

type EntryRowProps = {
  entry: VaultEntry
  copied: boolean
  onCopy: () => void
  onEdit: () => void
  onDelete: () => Promise<void>
}

function EntryRow({ entry, copied, onCopy, onEdit, onDelete }: EntryRowProps) {
  const { name, value, notes, updatedAt } = entry
  const [isRevealed, setRevealed] = useState(false)
  const { once, isRunning: isDeleting } = useAsyncAction()
  const remove = async () => {
    if (await askToDelete('确定要删除这个密码吗？', name)) await once(onDelete)
  }
  return (
    <li className="py-4">
      <div className="flex items-center">
        <RowText note={isDeleting ? '正在删除' : describeUpdate(updatedAt)}>
          <span className="line-clamp-2 wrap-anywhere">{name}</span>
        </RowText>
        <IconButton icon={Pencil} size={18} label={`编辑 ${name}`} disabled={isDeleting} onClick={onEdit} />
        <IconButton
          icon={Trash2}
          size={18}
          label={`删除 ${name}`}
          className="at-edge"
          disabled={isDeleting}
          onClick={remove}
        />
      </div>
      <div className="flex items-center">
        <span className="mr-3 text-faint text-label">密码</span>
        <span className="min-w-0 flex-1 py-2 font-mono text-small wrap-anywhere">{isRevealed ? value : MASK}</span>
        <IconButton
          icon={isRevealed ? EyeOff : Eye}
          size={18}
          label={`${isRevealed ? '隐藏' : '显示'} ${name} 的密码`}
          onClick={() => setRevealed(!isRevealed)}
        />
        <IconButton
          icon={copied ? Check : Copy}
          size={18}
          label={copied ? `已复制 ${name} 的密码` : `复制 ${name} 的密码`}
          className={`at-edge ${copied ? 'text-jade' : ''}`}
          onClick={onCopy}
        />
      </div>
      {notes && <p className="line-clamp-2 whitespace-pre-line text-small text-soft wrap-anywhere">{notes}</p>}
    </li>
  )
}

function describeUpdate(updatedAt: string): string | undefined {
  const date = new Date(updatedAt)
  return Number.isNaN(date.getTime()) ? undefined : `更新于 ${date.toLocaleDateString('zh-CN')}`
}

type DoneLineProps = { ref?: Ref<HTMLParagraphElement>; text: string; className?: string }

export const DoneLine = ({ ref, text, className = '' }: DoneLineProps) => (
  <p ref={ref} role="status" className={`flex items-center gap-2 text-jade text-small ${className}`}>
    <Check size={18} />
    {text}
  </p>
)
