import { useState } from 'react'
import { pickFile } from '@/platform/files'
import { clearAllData, exportAllData, importBackupFile, measureStorage } from '@/services/backup/backup'
import { describeFailure } from '@/services/failures'
import { confirmDialog } from '@/ui/notices'

export type BackupStatus = { type: 'success' | 'error' | 'loading'; message: string }

const IMPORT_RESTART_MS = 1200
const CLEAR_RESTART_MS = 900

const restartIn = (delay: number) => setTimeout(() => location.reload(), delay)

/** Exports, imports and clears all data, and tells how that went and what the store now holds. */
export function useBackup() {
  const [status, setStatus] = useState<BackupStatus>()
  const [usage, setUsage] = useState(measureStorage)
  const [busy, setBusy] = useState(false)

  const report = (type: BackupStatus['type'], message: string) => {
    setStatus({ type, message })
    setUsage(measureStorage())
  }
  const fail = (prefix: string, error: unknown) => {
    report('error', prefix + describeFailure(error, '未知错误'))
    setBusy(false)
  }

  const exportData = async () => {
    try {
      if (await exportAllData()) report('success', '数据导出成功，请妥善保管备份文件。')
    } catch (error) {
      fail('导出失败：', error)
    }
  }
  const importData = async () => {
    const file = await pickFile('application/json,.json')
    if (!file) return
    setBusy(true)
    report('loading', '正在解析并写入数据...')
    try {
      await importBackupFile(file)
      report('success', '数据导入成功，页面即将刷新。')
      restartIn(IMPORT_RESTART_MS)
    } catch (error) {
      fail('导入失败：', error)
    }
  }
  const clearData = async () => {
    const confirmed = await confirmDialog({
      title: '确定要清空所有本地数据吗？此操作不可撤销。',
      text: '资料、记录、对话和密钥都会删除；知识库与 Steam 游戏库会保留。',
      cancel: '保留数据',
      confirm: '清空数据',
      danger: true,
    })
    if (!confirmed) return
    setBusy(true)
    try {
      if (await clearAllData()) report('success', '已清空本地数据，页面即将刷新。')
      else report('error', '记录已清空，但对话或密钥没有全部删除。页面即将刷新，请再清空一次。')
      restartIn(CLEAR_RESTART_MS)
    } catch (error) {
      fail('清空失败：', error)
    }
  }
  return { status, usage, busy, exportData, importData, clearData }
}
