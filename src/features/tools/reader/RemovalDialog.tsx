import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { isWrittenHere, type ReaderHistoryEntry, removeHistoryDocument } from './documents'

const WRITTEN_HERE = '这会从最近阅读中移除，并清除你在本应用内新建/编辑保存的文本内容。'
const ONLY_READ = '这只会移除最近阅读记录并清理缓存，不会删除手机上的原始文件。'

/** Unlike `askToDelete`, also says what happens to the file itself. */
export function RemovalDialog({ entry, onClose }: { entry: ReaderHistoryEntry; onClose: () => void }) {
  const remove = () => {
    void alertIfNotSaved(removeHistoryDocument(entry.id), DATA_UNCHANGED)
    onClose()
  }
  return (
    <Modal
      kind="dialog"
      title="移除记录"
      onClose={onClose}
      footer={
        <>
          <Button onClick={onClose}>取消</Button>
          <Button kind="danger" onClick={remove}>
            确认移除
          </Button>
        </>
      }
    >
      <p className="wrap-anywhere">{entry.name}</p>
      <p className="mt-3 text-small text-soft">{isWrittenHere(entry) ? WRITTEN_HERE : ONLY_READ}</p>
    </Modal>
  )
}
