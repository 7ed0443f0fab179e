import { Download, FileUp, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { CSV_FILES } from '@/platform/csvFiles'
import { pickFile, readFileAsText } from '@/platform/files'
import { describeFailure } from '@/services/failures'
import { Button, IconButton } from '@/ui/buttons'
import { TextArea } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { Chip } from '@/ui/measures'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { DATA_UNCHANGED, describeNotSaved } from '@/ui/saving'
import { ErrorLine } from '@/ui/states'
import { AddLine } from './AddLine'
import { listRates, listVersions } from './trackedGames'
import { exportTrackedGamesCsv, importTrackedGamesCsv } from './trackerCsv'
import {
  addOption,
  gamePublishers,
  type OptionList,
  RATE_LIST,
  readTracker,
  removeOption,
  replaceTracker,
  trackedGames,
  VERSION_LIST,
} from './trackerStore'

export const TrackerManagement = () => (
  <>
    <OptionSection
      title="折扣管理"
      placeholder="输入折扣，如 45 或 -45%"
      note="已使用的折扣无法删除"
      list={RATE_LIST}
      order={listRates}
    />
    <OptionSection
      title="版本管理"
      placeholder="输入版本名称"
      note="使用中的版本无法删除"
      list={VERSION_LIST}
      order={listVersions}
    />
    <FileSection />
  </>
)

type OptionSectionProps = {
  title: string
  placeholder: string
  note: string
  list: OptionList
  /** Returns the built-in and custom options in display order. */
  order: (custom: readonly string[]) => string[]
}

function OptionSection({ title, placeholder, note, list, order }: OptionSectionProps) {
  const games = useStored(trackedGames)
  const custom = useStored(list.custom)
  return (
    <section className="mt-section first:mt-6">
      <SectionHead title={title} />
      <AddLine name={title} placeholder={placeholder} add={(text) => addOption(list, text)} />
      <ul className="mt-3 flex flex-wrap items-center gap-x-2">
        {order(custom).map((option) => (
          <li key={option} className="flex min-h-11 items-center">
            <Chip line wraps>
              {option}
            </Chip>
            {custom.includes(option) && (
              <IconButton
                icon={Trash2}
                size={16}
                label={`删除${option}`}
                disabled={list.isUsed(games, option)}
                onClick={() => removeOption(list, option)}
              />
            )}
          </li>
        ))}
      </ul>
      <p className="mt-1 text-faint text-label">{note}</p>
    </section>
  )
}

const IMPORT_FAILED = '导入失败，请检查 CSV 内容'

async function importTable(text: string): Promise<{ ok: boolean; message: string }> {
  const outcome = importTrackedGamesCsv(text, readTracker())
  if (!outcome.ok) return outcome
  const isSaved = await replaceTracker(outcome.tracker)
  return isSaved ? outcome : { ok: false, message: describeNotSaved(DATA_UNCHANGED) }
}

async function exportTable() {
  try {
    await exportTrackedGamesCsv(trackedGames.read(), gamePublishers.read())
  } catch (error) {
    toast(describeFailure(error, '导出失败'), { tone: 'warning' })
  }
}

function FileSection() {
  const [pasted, setPasted] = useState('')
  const [problem, setProblem] = useState('')
  const fail = (message: string) => {
    setProblem(message)
    toast(message, { tone: 'warning' })
  }
  const importText = async (text: string) => {
    try {
      const { ok, message } = await importTable(text)
      if (!ok) return fail(message)
      setProblem('')
      setPasted('')
      toast(message)
    } catch (error) {
      fail(describeFailure(error, IMPORT_FAILED))
    }
  }
  const importFile = async () => {
    const file = await pickFile(CSV_FILES)
    if (!file) return
    try {
      const { text } = await readFileAsText(file)
      setPasted(text)
      await importText(text)
    } catch (error) {
      fail(describeFailure(error, IMPORT_FAILED))
    }
  }
  return (
    <section className="mt-section">
      <SectionHead title="CSV 导入" />
      <Button icon={FileUp} className="w-full border-dashed" onClick={importFile}>
        点击上传 CSV 文件
      </Button>
      <div className="mt-4">
        <TextArea
          label="CSV 内容"
          rows={5}
          spellCheck={false}
          placeholder="或粘贴 CSV 内容..."
          value={pasted}
          onChange={setPasted}
        />
      </div>
      <div className="mt-3 flex flex-wrap items-center gap-3">
        <Button small onClick={() => importText(pasted)}>
          导入数据
        </Button>
        <ErrorLine text={problem} className="flex-1" />
      </div>
      <p className="mt-3 text-faint text-label">
        表头支持：发行商、游戏名称、游戏版本、上市日期、游戏原价、入库日期、入价、入库状态、折扣率、首次折扣日期、是否进包、进包日期
      </p>
      <div className="mt-6 flex flex-wrap items-center gap-3">
        <Button small icon={Download} onClick={exportTable}>
          导出 CSV
        </Button>
        <span className="text-faint text-label">导出全部游戏记录</span>
      </div>
    </section>
  )
}
