import { FileUp } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { pickFile, readFileAsText } from '@/platform/files'
import { describeFailure } from '@/services/failures'
import { knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { processCSVData } from '@/services/knowledge/knowledgeRows'
import { Button, Buttons } from '@/ui/buttons'
import { ChoiceGroup, TextArea } from '@/ui/fields'
import { useBack } from '@/ui/hooks/backStack'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { toast } from '@/ui/notices'
import { PageFrame } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { ignoreSecondTap } from '@/ui/secondTap'
import { ErrorLine } from '@/ui/states'
import { ColumnChoice } from './ColumnChoice'
import { type ParsedTable, readTable } from './readTable'

const SOURCES = [
  { value: 'csv', label: 'CSV 文件' },
  { value: 'text', label: '粘贴文本' },
] as const
type Source = (typeof SOURCES)[number]['value']

/** The pasted text is still there when the wizard opens again. */
const unfinished = createDraft<{ source: Source; text: string }>({ source: 'csv', text: '' })

const describeError = (error: unknown) => describeFailure(error, error instanceof Error ? error.message : undefined)

type KnowledgeImportWizardProps = { collectionId: string; onSuccess: () => void; onCancel: () => void }

/** Imports a table into a knowledge base in two steps: read the table, then choose the use of its columns. */
export function KnowledgeImportWizard({ collectionId, onSuccess, onCancel }: KnowledgeImportWizardProps) {
  const { draft, edit, clear } = useDraft(unfinished)
  const { source, text } = draft
  const [table, setTable] = useState<ParsedTable>()
  const { once, isRunning: isImporting } = useAsyncAction()
  const [problem, setProblem] = useState('')
  const isOpen = useIsOpen()

  const goTo = (step: ParsedTable | undefined) => {
    setTable(step)
    setProblem('')
    // The next step has other buttons under the finger.
    ignoreSecondTap()
  }
  const toInput = () => goTo(undefined)
  useBack(table !== undefined, toInput)

  const openTable = (csv: string) => {
    const parsed = readTable(csv)
    if (parsed) goTo(parsed)
    else setProblem('未能解析出数据，请检查格式。')
  }
  const chooseFile = async () => {
    const file = await pickFile('.csv,.txt')
    if (!file) return
    try {
      const { text: content } = await readFileAsText(file)
      // The user can go back and correct the content as pasted text.
      edit({ text: content })
      openTable(content)
    } catch (error) {
      setProblem(`解析失败：${describeError(error)}`)
    }
  }
  const importRows = async ({ rows, keyColumn, keywordColumns }: ParsedTable) => {
    setProblem('')
    try {
      await knowledgeBase.addEntries(collectionId, processCSVData(rows, keyColumn, keywordColumns))
      clear()
      setTable(undefined)
      if (isOpen.current) onSuccess()
    } catch (error) {
      const reason = `导入失败：${describeError(error)}`
      setProblem(reason)
      if (!isOpen.current) toast(reason, { tone: 'warning' })
    }
  }
  return (
    <PageFrame title="导入数据" onBack={table ? toInput : onCancel}>
      {table ? (
        <div className="grid gap-8 pt-6">
          <ColumnChoice table={table} onChange={(change) => setTable({ ...table, ...change })} />
          <ErrorLine text={problem} />
          <Buttons>
            <Button disabled={isImporting} onClick={toInput}>
              上一步
            </Button>
            <Button kind="primary" busy={isImporting} onClick={() => once(() => importRows(table))}>
              开始导入
            </Button>
          </Buttons>
        </div>
      ) : (
        <div className="grid gap-6 pt-6">
          <ChoiceGroup
            label="数据来源"
            value={source}
            options={SOURCES}
            onChange={(chosen) => {
              edit({ source: chosen })
              setProblem('')
            }}
          />
          {source === 'csv' ? (
            <Panel
              as="button"
              kind="line"
              className="grid justify-items-center gap-2 py-10 text-center"
              onClick={chooseFile}
            >
              <FileUp size={24} className="text-soft" />
              <span>点击上传 CSV 文件</span>
              <span className="text-label text-faint">支持标准 CSV 格式，第一行为表头</span>
            </Panel>
          ) : (
            <TextArea
              label="CSV 文本"
              rows={10}
              placeholder="请粘贴 CSV 格式的文本..."
              value={text}
              onChange={(typed) => edit({ text: typed })}
            />
          )}
          <ErrorLine text={problem} />
          <Buttons>
            <Button onClick={onCancel}>取消</Button>
            {source === 'text' && (
              <Button kind="primary" disabled={text.trim() === ''} onClick={() => openTable(text)}>
                下一步
              </Button>
            )}
          </Buttons>
        </div>
      )}
    </PageFrame>
  )
}

/** Whether the wizard is still open: after the user has left, `onSuccess` would close another screen. */
function useIsOpen() {
  const isOpen = useRef(false)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])
  return isOpen
}
