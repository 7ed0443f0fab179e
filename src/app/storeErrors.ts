import { getUnreadableKeys, readText, type StoreTrouble, writeText } from '@/platform/keyValueStore'
import { alertDialog, toast } from '@/ui/notices'

const KNOWN_DAMAGE_KEY = 'solvane_known_damage_v1'

/** Shows the user what is wrong with the key-value store. */
export function showStoreError(trouble: StoreTrouble) {
  switch (trouble) {
    case 'closed':
      void alertDialog('本地数据没有打开', '这次填写的内容不会保存。请确认手机还有空间，再重新打开应用。')
      break
    case 'noRoom':
      void alertDialog('存储空间已满', '本地数据没有打开，这次填写的内容不会保存。请清理手机空间，再重新打开应用。')
      break
    case 'damaged':
      void showDamageOnce()
      break
    // The next two are shown each time, or a later failure would look like a success.
    case 'full':
      toast('存储空间已满，刚才的内容还没有保存。请在「用户 · 数据/知识」导出备份并清理。', { tone: 'warning' })
      break
    case 'unsaved':
      toast('刚才的内容还没有保存。请先不要关闭应用，稍后再保存一次。', { tone: 'warning' })
      break
  }
}

/** Shown only once for the same unreadable keys, as the user can't repair them. */
async function showDamageOnce() {
  const damage = getUnreadableKeys().join()
  if (readText(KNOWN_DAMAGE_KEY) === damage) return
  await alertDialog(
    '有一部分数据已经损坏',
    '这部分读不出来，其余的都在，可以照常使用。请在「用户 · 数据/知识」导出一份备份。',
  )
  void writeText(KNOWN_DAMAGE_KEY, damage)
}
