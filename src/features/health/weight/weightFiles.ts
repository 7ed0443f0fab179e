import { pickFile, saveFile } from '@/platform/files'
import { parseJson } from '@/platform/storedValue'
import { describeFailure } from '@/services/failures'
import { weightTrendStore } from '@/services/wellness/weightTrend'
import { offerUndo } from '@/ui/deletion'
import { toast } from '@/ui/notices'
import { getDateKey } from '@/utils/days'

export async function importWeights() {
  const file = await pickFile('application/json,.json')
  if (!file) return
  const text = await file.text().catch(() => undefined)
  const undo = await weightTrendStore.importFromJson(parseJson(text))
  if (undo) offerUndo('已导入数据', undo)
  else toast('导入失败', { tone: 'warning' })
}

export async function exportWeights() {
  const content = JSON.stringify(weightTrendStore.exportPayload(), null, 2)
  try {
    const name = `solvane_weight_trend_${getDateKey()}.json`
    if (await saveFile(name, content, 'application/json;charset=utf-8')) toast('已导出数据')
  } catch (error) {
    toast(describeFailure(error, '导出失败'), { tone: 'warning' })
  }
}
