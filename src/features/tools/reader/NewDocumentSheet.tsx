import { EditorSheet } from '@/ui/EditorSheet'
import { TextArea, TextField } from '@/ui/fields'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { getDateKey } from '@/utils/days'
import { addDocument } from './documents'
import { setEdit } from './unsavedEdits'

/** `isNamed` is `false` until the user types a name: the form then suggests one with the current date. */
const newDocumentDraft = createDraft({ isNamed: false, name: '', content: '' }, 'new_document')

const suggestName = () => `新建文档_${getDateKey()}.txt`

type NewDocumentSheetProps = { onClose: () => void; onCreated: (id: string) => void }

export function NewDocumentSheet({ onClose, onCreated }: NewDocumentSheetProps) {
  const { draft, edit, clear } = useDraft(newDocumentDraft)
  const { content } = draft
  const name = draft.isNamed ? draft.name : suggestName()

  const createNewDocument = async () => {
    const fileName = name.trim() || '新建文档.txt'
    const id = await addDocument({ name: fileName, content, source: 'local' })
    if (!id) return false
    // Opens the new document in its editor.
    setEdit(id, { name: fileName, content })
    clear()
    onCreated(id)
    return true
  }
  return (
    <EditorSheet title="新建文本文件" saveLabel="创建并编辑" save={createNewDocument} onClose={onClose}>
      <TextField
        label="文件名（支持 .txt/.md/.json/.csv）"
        autoComplete="off"
        value={name}
        onChange={(typed) => edit({ isNamed: true, name: typed })}
      />
      <TextArea
        label="初始内容"
        showLabel
        rows={8}
        className="font-mono text-small"
        value={content}
        onChange={(typed) => edit({ content: typed })}
      />
    </EditorSheet>
  )
}
