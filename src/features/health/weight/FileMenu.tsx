import { Download, type LucideIcon, Upload } from 'lucide-react'
import { pickFile, saveFile } from '@/platform/files'
import { parseJson } from '@/platform/storedValue'
import { describeFailure } from '@/services/failures'
import { weightTrendStore } from '@/services/wellness/weightTrend'
import { offerUndo } from '@/ui/deletion'
import { Modal } from '@/ui/Modal'
import { toast } from '@/ui/notices'
import { Row, Rows, RowText } from '@/ui/rows'
import { getDateKey } from '@/utils/days'

export function FileMenu({ onClose }: { onClose: () => void }) {
  const choose = (run: () => void) => () => {
    run()
    onClose()
  }
  return (
    <Modal title="体重数据" onClose={onClose}>
      <Rows>
        <Choice icon={Download} name="导入数据" onChoose={choose(importEntries)} />
        <Choice icon={Upload} name="导出数据" onChoose={choose(exportEntries)} />
      </Rows>
    </Modal>
  )
}

type ChoiceProps = { icon: LucideIcon; name: string; onChoose: () => void }

const Choice = ({ icon: Icon, name, onChoose }: ChoiceProps) => (
  <Row as="button" onClick={onChoose}>
    <Icon size={20} className="text-soft" />
    <RowText>{name}</RowText>
  </Row>
)

async function importEntries() {
  const file = await pickFile('application/json,.json')
  if (!file) return
  const text = await file.text().catch(() => undefined)
  const undo = await weightTrendStore.importFromJson(parseJson(text))
  if (undo) offerUndo('已导入数据', undo)
  else toast('导入失败', { tone: 'warning' })
}

async function exportEntries() {
  const content = JSON.stringify(weightTrendStore.exportPayload(), null, 2)
  try {
    const name = `solvane_weight_trend_${getDateKey()}.json`
    if (await saveFile(name, content, 'application/json;charset=utf-8')) toast('已导出数据')
  } catch (error) {
    toast(`导出失败：${describeFailure(error, '未知错误')}`, { tone: 'warning' })
  }
}
