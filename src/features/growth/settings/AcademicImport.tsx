import { Check, Download, FileUp } from 'lucide-react'
import { useState } from 'react'
import { CSV_FILES, saveCsvFile } from '@/platform/csvFiles'
import { pickFile, readFileAsText } from '@/platform/files'
import { describeFailure } from '@/services/failures'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button, Buttons } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { alertDialog } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { ErrorLine, WaitingLine } from '@/ui/states'
import {
  ACADEMIC_CSV_TEMPLATE,
  type ImportAcademicCsvResult,
  type ImportSummary,
  importAcademicCsv,
} from './academicCsv'

const COUNTS: readonly { name: keyof ImportSummary; label: string }[] = [
  { name: 'addedSemesters', label: '新增学期' },
  { name: 'addedSubjects', label: '新增科目' },
  { name: 'addedRecords', label: '成绩记录' },
  { name: 'skippedRows', label: '跳过行' },
]

async function saveTemplate() {
  try {
    await saveCsvFile('学期成绩导入模板.csv', ACADEMIC_CSV_TEMPLATE)
  } catch (error) {
    void alertDialog(describeFailure(error, '模板没有保存成功'))
  }
}

async function importFile(childId: string, file: File): Promise<ImportAcademicCsvResult> {
  try {
    const { text } = await readFileAsText(file)
    return await importAcademicCsv(childId, text)
  } catch (error) {
    console.error('The exam results could not be imported:', error)
    return { ok: false, message: '导入失败，请检查 CSV 格式。' }
  }
}

/** Imports the exam results of earlier terms from a CSV file. */
export function AcademicImport({ childId }: { childId: string }) {
  const [status, setStatus] = useState<ImportAcademicCsvResult | 'loading'>()
  const isLoading = status === 'loading'
  const handleAcademicCsvImport = async () => {
    const file = await pickFile(CSV_FILES)
    if (!file) return
    setStatus('loading')
    setStatus(await importFile(childId, file))
  }
  return (
    <section className="mt-section">
      <SectionHead title="学期成绩导入" />
      <p className="mb-4 text-faint text-label">一键导入历史学期、科目与成绩</p>
      <Buttons>
        <Button icon={Download} onClick={saveTemplate}>
          下载模板
        </Button>
        <Button icon={FileUp} disabled={isLoading} onClick={handleAcademicCsvImport}>
          选择 CSV 文件并导入
        </Button>
      </Buttons>
      {status && (
        <div className="mt-4">
          {isLoading && <WaitingLine text="正在导入..." />}
          {!isLoading && !status.ok && <ErrorLine text={status.message} />}
          {!isLoading && status.ok && <ImportOutcome {...status} onUndone={() => setStatus(undefined)} />}
        </div>
      )}
    </section>
  )
}

type ImportOutcomeProps = Extract<ImportAcademicCsvResult, { ok: true }> & { onUndone: () => void }

/** Undo is available while the counts are visible, as they show whether it was the right file. */
function ImportOutcome({ message, summary, undo, onUndone }: ImportOutcomeProps) {
  const undoImport = () => {
    undo()
    onUndone()
  }
  return (
    <div ref={bringIntoView}>
      <div className="mb-4 flex flex-wrap items-center justify-between gap-x-4 text-small">
        <p role="status" className="flex items-center gap-2 text-jade">
          <Check size={18} />
          {message}
        </p>
        {/* The terms needn't be counted: each new one comes with a new exam record. */}
        {summary.addedSubjects + summary.addedRecords > 0 && (
          <Button kind="link" className="justify-end" onClick={undoImport}>
            撤销
          </Button>
        )}
      </div>
      <Facts facts={COUNTS.map(({ name, label }) => ({ name: label, value: summary[name] }))} />
    </div>
  )
}
