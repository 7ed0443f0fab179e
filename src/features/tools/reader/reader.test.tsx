import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { onWindowEvent } from '@/services/windowEvents'
import { Notices } from '@/ui/notices'
import { DocumentReaderScreen } from './DocumentReaderScreen'
import { addDocument, readerDocs } from './documents'
import { handleDocumentFileOpened } from './incomingDocument'

afterEach(() => void vi.restoreAllMocks())

const open = (documentId?: string) =>
  render(
    <>
      <DocumentReaderScreen onBack={() => {}} documentId={documentId} />
      <Notices />
    </>,
  )

test('keeps an unsaved edit while another document is created', async () => {
  const id = await addDocument({ name: '信.txt', content: '旧', source: 'local' })
  const first = await open(id)
  await first.getByRole('button', { name: '编辑' }).click()
  await first.getByRole('textbox', { name: '内容' }).fill('写了一半')
  await first.getByRole('button', { name: '更多选项' }).click()
  await first.getByText('新建文本文件').click()
  await first.getByRole('textbox', { name: '初始内容' }).fill('另一篇')
  await first.getByRole('button', { name: '创建并编辑' }).click()
  await expect.element(first.getByRole('textbox', { name: '内容' })).toHaveValue('另一篇')
  await first.unmount()

  const second = await open(id)
  await expect.element(second.getByRole('textbox', { name: '内容' })).toHaveValue('写了一半')
  await second.getByRole('button', { name: '保存' }).click()
  await expect.element(second.getByRole('button', { name: '编辑' })).toBeVisible()
  expect(readerDocs.read()[id!]?.content).toBe('写了一半')
})

test('replaces the text of an edit by the clipboard, and restores it on undo', async () => {
  vi.spyOn(navigator.clipboard, 'readText').mockResolvedValue('贴')
  const screen = await open(await addDocument({ name: '信.txt', content: '旧', source: 'local' }))
  await screen.getByRole('button', { name: '编辑' }).click()
  const content = screen.getByRole('textbox', { name: '内容' })
  await screen.getByRole('button', { name: '粘贴覆盖' }).click()
  await expect.element(content).toHaveValue('贴')
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.element(content).toHaveValue('旧')
})

test('saves a document from another app, and opens the reader with it', async () => {
  const onOpenOverlay = vi.fn()
  const stopListening = onWindowEvent('solvane_open_overlay', onOpenOverlay)
  // Without a file name.
  await handleDocumentFileOpened({ uri: 'content://a/b/', content: '外' })
  stopListening()
  const [id] = Object.keys(readerDocs.read())
  expect(readerDocs.read()[id!]).toMatchObject({ name: '外部文档', content: '外', format: 'text' })
  expect(onOpenOverlay).toHaveBeenCalledWith({ id: 'reading_page', params: { documentId: id } })
})

test('shows an error for a missing text, and clears it when another document opens', async () => {
  await addDocument({ name: '在.txt', content: '还在', source: 'local' })
  const gone = await addDocument({ name: '没了.txt', content: '', source: 'local' })
  const screen = await open()
  await readerDocs.change((docs) => Object.fromEntries(Object.entries(docs).filter(([id]) => id !== gone)))
  await screen.getByRole('tab', { name: '最近阅读' }).click()
  await screen.getByRole('button', { name: /^没了/ }).click()
  await expect.element(screen.getByText('该文档内容已被清理，请重新导入')).toBeVisible()
  await screen.getByRole('tab', { name: '最近阅读' }).click()
  await screen.getByRole('button', { name: /^在/ }).click()
  await expect.element(screen.getByText('还在')).toBeVisible()
  expect(screen.getByText('该文档内容已被清理，请重新导入').query()).toBeNull()
})

test('imports a table into the knowledge base', async () => {
  const screen = await open(await addDocument({ name: '茶.CSV', content: '名称,产地\n龙井,杭州', source: 'local' }))
  await screen.getByRole('button', { name: '更多选项' }).click()
  await screen.getByText('导入到知识库').click()
  await expect.element(screen.getByText('已导入到知识库')).toBeVisible()
  expect(await knowledgeBase.getCollections()).toMatchObject([{ name: '茶', entryCount: 1 }])
})

test('shows an error for a table without rows', async () => {
  const screen = await open(await addDocument({ name: '空.csv', content: '名称\n', source: 'local' }))
  await screen.getByRole('button', { name: '更多选项' }).click()
  await screen.getByText('导入到知识库').click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('CSV 解析结果为空，请检查表头与分隔符。')
})
