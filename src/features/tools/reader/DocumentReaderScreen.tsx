import { BookmarkMinus, Copy, Database, Download, FilePlus2, FolderOpen, PenLine, Plus } from 'lucide-react'
import { useEffect, useState } from 'react'
import { copyText } from '@/platform/clipboard'
import { pickFile, readFileAsText, saveFile } from '@/platform/files'
import { describeFailure } from '@/services/failures'
import { Button, IconButton } from '@/ui/buttons'
import { Tabs } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { useStored } from '@/ui/hooks/useStored'
import { toast } from '@/ui/notices'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { PageMenu } from '@/ui/PageMenu'
import { EmptyState, ErrorLine, WaitingState } from '@/ui/states'
import { DocumentHistory } from './DocumentHistory'
import { DocumentView } from './DocumentView'
import { getMimeType } from './documentNames'
import {
  addDocument,
  initReaderHistory,
  type ReaderHistoryEntry,
  readerDocs,
  readerHistory,
  touchDocument,
} from './documents'
import { incomingDocumentCount } from './incomingDocument'
import { importDocumentToKnowledgeBase } from './knowledgeImport'
import { NewDocumentSheet } from './NewDocumentSheet'
import { RemovalDialog } from './RemovalDialog'
import { startEditing } from './unsavedEdits'

const TABS = [
  { id: 'viewer', label: '正在阅读' },
  { id: 'history', label: '最近阅读' },
] as const
type Tab = (typeof TABS)[number]['id']

const READABLE_EXTENSIONS = '.txt,.md,.markdown,.json,.csv,.log,.xml,.html,.js,.ts,.py'

/** Saves the text of a file as a document; resolves to its id. */
async function addFile(file: File): Promise<string> {
  const { text, encoding } = await readFileAsText(file)
  const id = await addDocument({
    name: file.name,
    content: text,
    path: `localfile://${file.name}#${file.lastModified}`,
    source: 'file',
    size: file.size,
    encoding,
  })
  if (!id) throw new Error('The document could not be saved')
  return id
}

type DocumentReaderScreenProps = { onBack: () => void; documentId?: string }

/** Shows and edits text documents. Opens empty without a `documentId`. */
export function DocumentReaderScreen({ onBack, documentId }: DocumentReaderScreenProps) {
  const [tab, setTab] = useState<Tab>('viewer')
  const [openId, setOpenId] = useState(documentId)
  const [problem, setProblem] = useState('')
  const [removing, setRemoving] = useState<ReaderHistoryEntry>()
  const [isCreating, setCreating] = useState(false)
  const { once, isRunning: isImporting } = useAsyncAction()
  const isReceiving = useStored(incomingDocumentCount) > 0
  const history = useStored(readerHistory)
  const docs = useStored(readerDocs)
  useEffect(initReaderHistory, [])
  useEffect(() => {
    if (isReceiving) setTab('viewer')
  }, [isReceiving])

  const openEntry = history.find(({ id }) => id === openId)
  const openText = openEntry && docs[openEntry.id]?.content
  const current = openEntry && openText !== undefined ? { entry: openEntry, content: openText } : undefined

  const showDocument = (id: string) => {
    setOpenId(id)
    setTab('viewer')
    setProblem('')
  }
  /** Resolves to `false` if the user chose no file: the menu then stays open. */
  const openLocalDocument = async () => {
    const file = await pickFile(READABLE_EXTENSIONS)
    if (!file) return false
    try {
      showDocument(await addFile(file))
    } catch (error) {
      console.error('A document could not be opened:', error)
      setProblem('读取文件失败')
    }
    return true
  }
  const openHistoryDocument = (chosen: ReaderHistoryEntry) => {
    if (!docs[chosen.id]) {
      setTab('viewer')
      return setProblem('该文档内容已被清理，请重新导入')
    }
    touchDocument(chosen)
    showDocument(chosen.id)
  }
  const copyCurrentDocument = async (text: string) => {
    if (await copyText(text)) toast('已复制全文')
    else setProblem('复制失败')
  }
  const exportCurrentDocument = (name: string, text: string) =>
    saveFile(name, text, getMimeType(name)).catch(() => setProblem('导出失败，请重试'))
  const importTable = async (name: string, text: string) => {
    try {
      await importDocumentToKnowledgeBase(name, text)
      toast('已导入到知识库')
    } catch (error) {
      // Also shows an English message, as it may name the fault in the table.
      const message = error instanceof Error && error.message
      setProblem(describeFailure(error, message || '导入失败'))
    }
  }

  const openNewDocumentDialog = () => setCreating(true)
  const generalMenuEntries = [
    { icon: FilePlus2, label: '新建文本文件', run: openNewDocumentDialog },
    { icon: FolderOpen, label: '打开本地文件', run: openLocalDocument, staysOpen: true },
  ]
  const listDocumentMenuEntries = ({ entry, content }: NonNullable<typeof current>) => [
    {
      icon: PenLine,
      label: '编辑当前文档',
      run: () => {
        setTab('viewer')
        startEditing(entry.id, { name: entry.name, content })
      },
    },
    { icon: Copy, label: '复制全文', run: () => copyCurrentDocument(content) },
    { icon: Download, label: '保存到手机存储', run: () => exportCurrentDocument(entry.name, content) },
    ...(entry.format === 'csv'
      ? [{ icon: Database, label: '导入到知识库', run: () => void once(() => importTable(entry.name, content)) }]
      : []),
    { icon: BookmarkMinus, label: '从最近阅读移除', run: () => setRemoving(entry) },
  ]

  const isBusy = isReceiving || isImporting
  return (
    <PageFrame
      title={current?.entry.name ?? '本地阅读'}
      written={current !== undefined}
      subtitle="Document Reader"
      onBack={onBack}
      actions={
        <>
          <IconButton icon={Plus} label="打开文件" onClick={openLocalDocument} />
          <PageMenu
            title="更多选项"
            entries={[...generalMenuEntries, ...(current ? listDocumentMenuEntries(current) : [])]}
          />
        </>
      }
    >
      <Tabs label="阅读" value={tab} tabs={TABS} onChange={setTab} />
      <ErrorLine text={problem} className="pt-4" />
      {tab === 'history' && <DocumentHistory entries={history} onOpen={openHistoryDocument} onRemove={setRemoving} />}
      {tab === 'viewer' && isBusy && (
        <WaitingState text={isReceiving ? '正在导入文档...' : '正在导入到知识库...'}>
          <span>{isReceiving ? '处理大型文件可能需要一点时间' : '导入完成后可在「数据/知识」中查看'}</span>
        </WaitingState>
      )}
      {/* Only hidden, so that the editor keeps its cursor and undo history. */}
      <section hidden={tab !== 'viewer' || isBusy}>
        {current ? (
          <DocumentView key={current.entry.id} {...current} onSaved={() => setProblem('')} onProblem={setProblem} />
        ) : (
          <EmptyState emblem="阅" heading="开启您的阅读之旅" text="点击上方按钮或从历史记录中选择文件" fills>
            <Button icon={FolderOpen} onClick={openLocalDocument}>
              打开文件
            </Button>
          </EmptyState>
        )}
      </section>
      <PageFooter lines={['SOLVANE READER v2.0']} />
      {isCreating && <NewDocumentSheet onClose={() => setCreating(false)} onCreated={showDocument} />}
      {removing && <RemovalDialog entry={removing} onClose={() => setRemoving(undefined)} />}
    </PageFrame>
  )
}
