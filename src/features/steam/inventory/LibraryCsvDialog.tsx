import { FileUp } from 'lucide-react'
import { CSV_FILES } from '@/platform/csvFiles'
import { pickFile, readFileAsText } from '@/platform/files'
import { describeFailure } from '@/services/failures'
import { Button } from '@/ui/buttons'
import { offerUndo } from '@/ui/deletion'
import { TextArea } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { Modal } from '@/ui/Modal'
import { toast } from '@/ui/notices'
import { importLibraryCsv, STEAM_LIBRARY_CSV_TEMPLATE } from './libraryCsv'

const unfinished = createDraft({ text: '' }, 'steam_library_csv')

type LibraryCsvDialogProps = {
  /** The result of the last import. Like the draft, it is shown again when the dialog is reopened. */
  message: string
  onMessage: (message: string) => void
  onImported: () => void
  onClose: () => void
}

export function LibraryCsvDialog({ message, onMessage, onImported, onClose }: LibraryCsvDialogProps) {
  const { draft, edit, clear } = useDraft(unfinished)
  const { once, isRunning: isImporting } = useAsyncAction()

  const replaceText = (text: string) => {
    const { text: before } = draft
    edit({ text })
    if (before.trim() && before !== text) offerUndo('已替换原来的内容', () => edit({ text: before }))
  }
  const readFile = async () => {
    const file = await pickFile(CSV_FILES)
    if (!file) return
    try {
      replaceText((await readFileAsText(file)).text)
    } catch (error) {
      onMessage(describeFailure(error))
    }
  }
  const importText = async () => {
    const result = await importLibraryCsv(draft.text)
    onMessage(result.message)
    if (!result.succeeded) return
    clear()
    toast(result.message)
    onImported()
    onClose()
  }
  const insertTemplate = () => {
    replaceText(STEAM_LIBRARY_CSV_TEMPLATE)
    onMessage('')
  }
  return (
    <Modal
      title="导入新游戏 (CSV)"
      onClose={onClose}
      footer={
        <>
          <Button onClick={insertTemplate}>使用模板</Button>
          <Button kind="primary" busy={isImporting} onClick={() => void once(importText)}>
            {isImporting ? '正在导入' : '导入数据'}
          </Button>
        </>
      }
    >
      <p className="text-small text-soft">表头示例：</p>
      <pre className="mt-2 whitespace-pre-wrap break-words font-sans text-faint text-label">
        {STEAM_LIBRARY_CSV_TEMPLATE}
      </pre>
      <TextArea
        label="CSV 内容"
        className="mt-4"
        rows={6}
        spellCheck={false}
        placeholder="粘贴 CSV 内容..."
        value={draft.text}
        onChange={(text) => edit({ text })}
      />
      <Button small icon={FileUp} className="mt-3" onClick={() => void readFile()}>
        选择 CSV 文件
      </Button>
      <p role="status" className="mt-3 text-small text-soft empty:hidden">
        {message}
      </p>
    </Modal>
  )
}
