import { useMemo, useState } from 'react'
import { readClipboardText } from '@/platform/clipboard'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button } from '@/ui/buttons'
import { ContentRenderer } from '@/ui/ContentRenderer'
import { offerUndo } from '@/ui/deletion'
import { TextArea, TextField } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { useStored } from '@/ui/hooks/useStored'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { WaitingLine } from '@/ui/states'
import { formatFileSize } from '@/utils/fileSize'
import { type ReaderHistoryEntry, saveDocument } from './documents'
import { clearEdit, type Edit, getEditStore, readEdit, setEdit, startEditing } from './unsavedEdits'

type DocumentViewProps = {
  entry: ReaderHistoryEntry
  content: string
  onSaved: () => void
  onProblem: (text: string) => void
}

/** Shows a document, or its editor while there is an unsaved edit. */
export function DocumentView({ entry, content, onSaved, onProblem }: DocumentViewProps) {
  const { id, name, format, encoding, size } = entry
  const edit = useStored(useMemo(() => getEditStore(id), [id]))
  const { once, isRunning: isSaving } = useAsyncAction()

  const saveCurrentDocument = async (edited: Edit) => {
    const isSaved = await alertIfNotSaved(saveDocument(entry, edited.name.trim() || name, edited.content), INPUT_STAYS)
    if (!isSaved) return
    clearEdit(id)
    onSaved()
  }
  const cancelEditing = (discarded: Edit) => {
    clearEdit(id)
    if (discarded.name !== name || discarded.content !== content) offerUndo('已放弃修改', () => setEdit(id, discarded))
  }
  return (
    <>
      <div className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2 py-4">
        <p className="nums text-faint text-label">
          {[format, encoding, formatFileSize(size, 1)].filter(Boolean).join(' · ')}
        </p>
        {edit ? (
          <div className="flex gap-3">
            <Button small disabled={isSaving} onClick={() => cancelEditing(edit)}>
              取消
            </Button>
            <Button small kind="primary" busy={isSaving} onClick={() => once(() => saveCurrentDocument(edit))}>
              保存
            </Button>
          </div>
        ) : (
          <Button small onClick={() => startEditing(id, { name, content })}>
            编辑
          </Button>
        )}
      </div>
      {edit ? (
        <DocumentEditor id={id} edit={edit} isSaving={isSaving} onProblem={onProblem} />
      ) : (
        <div className="wrap-anywhere">
          <ContentRenderer content={content} format={format} />
        </div>
      )}
    </>
  )
}

/** In characters. Browsers need seconds to lay out a longer text in a field. */
const LONG_TEXT = 200_000

type DocumentEditorProps = { id: string; edit: Edit; isSaving: boolean; onProblem: (text: string) => void }

function DocumentEditor({ id, edit, isSaving, onProblem }: DocumentEditorProps) {
  const [openedWithLongText] = useState(edit.content.length > LONG_TEXT)
  const pasteIntoEditor = async () => {
    try {
      const content = await readClipboardText()
      // The user may have closed the editor while the browser asked for permission.
      const before = readEdit(id)
      if (!before) return
      setEdit(id, { ...before, content })
      offerUndo('已粘贴覆盖', () => setEdit(id, before))
    } catch {
      onProblem('无法读取剪贴板')
    }
  }
  const contentField = (
    <TextArea
      label="内容"
      showLabel
      end={
        <Button kind="link" disabled={isSaving} onClick={pasteIntoEditor}>
          粘贴覆盖
        </Button>
      }
      className="h-[60dvh] font-mono text-small"
      disabled={isSaving}
      value={edit.content}
      onChange={(content) => setEdit(id, { ...edit, content })}
    />
  )
  return (
    <div className="grid gap-6">
      <TextField
        label="文件名"
        autoComplete="off"
        disabled={isSaving}
        value={edit.name}
        onChange={(name) => setEdit(id, { ...edit, name })}
      />
      {openedWithLongText ? (
        <AfterFirstPaint meanwhile={<WaitingLine text="正在展开全文" />}>{contentField}</AfterFirstPaint>
      ) : (
        contentField
      )}
    </div>
  )
}
