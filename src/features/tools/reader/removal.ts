import { confirmDialog } from '@/ui/notices'
import { alertIfNotSaved, DATA_UNCHANGED } from '@/ui/saving'
import { isWrittenHere, type ReaderHistoryEntry, removeHistoryDocument } from './documents'

const WRITTEN_HERE = '这会从最近阅读中移除，并清除你在本应用内新建/编辑保存的文本内容。'
const ONLY_READ = '这只会移除最近阅读记录并清理缓存，不会删除手机上的原始文件。'

/** Removes a document if the user confirms. Unlike `askToDelete`, also says what happens to the file itself. */
export async function removeIfConfirmed(entry: ReaderHistoryEntry) {
  const isConfirmed = await confirmDialog({
    title: '移除记录',
    text: `${entry.name}\n\n${isWrittenHere(entry) ? WRITTEN_HERE : ONLY_READ}`,
    cancel: '取消',
    confirm: '确认移除',
    danger: true,
  })
  if (isConfirmed) void alertIfNotSaved(removeHistoryDocument(entry.id), DATA_UNCHANGED)
}
