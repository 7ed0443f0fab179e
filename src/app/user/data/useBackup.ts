import { useState } from 'react'
import { pickFile } from '@/platform/files'
import { clearAllData, exportAllData, importBackupFile, measureStorage } from '@/services/backup/backup'
import { describeFailure } from '@/services/failures'
import { getExportableAccounts } from '@/services/vault/totpAccounts'
import { canEncrypt } from '@/services/vault/vaultCrypto'
import { confirmDialog } from '@/ui/notices'

export type BackupStatus = { type: 'success' | 'error' | 'loading'; message: string }

const IMPORT_RESTART_MS = 1200
const CLEAR_RESTART_MS = 900

const restartIn = (delayMs: number) => setTimeout(() => location.reload(), delayMs)

const askToLeaveAccountsOut = () =>
  confirmDialog({
    title: '这次只能不带验证密钥',
    text: '当前页面不是安全连接，没法给它们加密。想一起带走，请在 https 页面或手机应用里导出。',
    cancel: '先不导出',
    confirm: '不带密钥导出',
  })

/** Resolves to `false` if the user closes the dialog, which keeps the current vault. */
const askToReplaceVault = () =>
  confirmDialog({
    title: '留下哪个密码保管箱？',
    text: '备份里的保管箱和这台设备上的不一样，只能留一个。换成备份里的，只在这里有的密码就没有了，密保也用备份时的那个。',
    cancel: '留下这里的',
    confirm: '换成备份里的',
    danger: true,
  })

/** Exports, imports and clears all data. Returns the result as `status`, and the current storage usage. */
export function useBackup() {
  const [status, setStatus] = useState<BackupStatus>()
  const [usage, setUsage] = useState(measureStorage)
  const [busy, setBusy] = useState(false)
  const [isAskingForPassword, setAskingForPassword] = useState(false)

  const report = (type: BackupStatus['type'], message: string) => {
    setStatus({ type, message })
    setUsage(measureStorage())
  }
  const fail = (prefix: string, error: unknown) => {
    const message = prefix + describeFailure(error, '未知错误')
    report('error', message)
    setBusy(false)
    return message
  }

  /**
   * Resolves to `true`, or to a message for the password dialog, which then stays open. Without that dialog, nothing is
   * shown if the user closes the phone's share sheet.
   */
  const exportBackup = async (password?: string): Promise<boolean | string> => {
    try {
      if (!(await exportAllData(password))) return '还没有导出，可以再试一次。'
      report('success', '数据导出成功，请妥善保管备份文件。')
      return true
    } catch (error) {
      return fail('导出失败：', error)
    }
  }
  const exportData = async () => {
    if (getExportableAccounts().length === 0) void exportBackup()
    else if (canEncrypt()) setAskingForPassword(true)
    else if (await askToLeaveAccountsOut()) void exportBackup()
  }
  const exportSheet = isAskingForPassword && {
    onExport: exportBackup,
    onExportWithout: () => {
      setAskingForPassword(false)
      void exportBackup()
    },
    onClose: () => setAskingForPassword(false),
  }
  const importData = async () => {
    const file = await pickFile('application/json,.json')
    if (!file) return
    setBusy(true)
    report('loading', '正在解析并写入数据...')
    try {
      await importBackupFile(file, askToReplaceVault)
      report('success', '数据导入成功，页面即将刷新。')
      restartIn(IMPORT_RESTART_MS)
    } catch (error) {
      fail('导入失败：', error)
    }
  }
  const clearData = async () => {
    const confirmed = await confirmDialog({
      title: '确定要清空所有本地数据吗？此操作不可撤销。',
      text: '资料、记录、对话、密钥和导入的音乐都会删除；知识库与 Steam 游戏库会保留。',
      cancel: '保留数据',
      confirm: '清空数据',
      danger: true,
    })
    if (!confirmed) return
    setBusy(true)
    try {
      if (await clearAllData()) report('success', '已清空本地数据，页面即将刷新。')
      else report('error', '记录已清空，但对话、密钥或音乐没有全部删除。页面即将刷新，请再清空一次。')
      restartIn(CLEAR_RESTART_MS)
    } catch (error) {
      fail('清空失败：', error)
    }
  }
  return { status, usage, busy, exportData, exportSheet, importData, clearData }
}
