import { Download, Trash2, Upload } from 'lucide-react'
import type { StorageUsage } from '@/services/backup/backup'
import { Button, Buttons } from '@/ui/buttons'
import { Figure } from '@/ui/measures'
import { Rows } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'

type StorageCardProps = {
  usage: StorageUsage
  busy: boolean
  onExport: () => void
  onImport: () => void
  onClear: () => void
}

export const StorageCard = ({ usage, busy, onExport, onImport, onClear }: StorageCardProps) => (
  <section className="pt-6">
    <div className="flex items-end justify-between">
      <p>
        <Spoken text={`当前存储占用 ${usage.totalKb.toFixed(2)} KB`}>
          <span className="block text-small text-soft">当前存储占用</span>
          <Figure size="display">{usage.totalKb.toFixed(2)}</Figure>
          <span className="ml-2 text-small text-faint">KB</span>
        </Spoken>
      </p>
      <p className="text-right">
        <Spoken text={`数据项 ${usage.count}`}>
          <span className="block text-small text-soft">数据项</span>
          <Figure size="figure">{usage.count}</Figure>
        </Spoken>
      </p>
    </div>
    <h3 className="mt-6 mb-1 text-small text-soft">主要数据占用</h3>
    <Rows as="ul" className="border-line border-y">
      {usage.details.map(({ key, kb }) => (
        <li key={key} className="flex gap-4 py-2 text-small">
          <span className="min-w-0 flex-1 wrap-anywhere">{key}</span>
          <span className="nums whitespace-nowrap text-faint">{kb.toFixed(1)} KB</span>
        </li>
      ))}
    </Rows>
    <Buttons className="mt-6">
      <Button kind="primary" icon={Download} disabled={busy} onClick={onExport}>
        导出
      </Button>
      <Button icon={Upload} disabled={busy} onClick={onImport}>
        导入
      </Button>
      <Button kind="danger" icon={Trash2} disabled={busy} onClick={onClear}>
        清空
      </Button>
    </Buttons>
    <p className="mt-3 text-label text-faint">
      备份不含 AI 密钥、代理密码、服务器登录信息、知识库、对话记忆和 Steam
      游戏库，换设备后需要重新填写密钥和密码。密码保管箱和验证密钥只会加密后随备份带走。
    </p>
  </section>
)
