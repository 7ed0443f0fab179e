import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { deleteDatabase } from '@/platform/indexedDatabase'
import { KB_DB_NAME, knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { onWindowEvent } from '@/services/windowEvents'
import { chooseNextFile } from '@/test/filePicker'
import { Notices } from '@/ui/notices'
import { KnowledgeBaseManager } from './KnowledgeBaseManager'
import { KnowledgeImportWizard } from './KnowledgeImportWizard'

beforeEach(() => deleteDatabase(KB_DB_NAME))

const openWizard = async (collectionId: string) => {
  const onSuccess = vi.fn()
  const screen = await render(
    <KnowledgeImportWizard collectionId={collectionId} onSuccess={onSuccess} onCancel={() => {}} />,
  )
  return { screen, onSuccess }
}
type Screen = Awaited<ReturnType<typeof openWizard>>['screen']

async function chooseFile(screen: Screen, bytes: (string | Uint8Array<ArrayBuffer>)[]) {
  chooseNextFile(new File(bytes, '表.csv'))
  await screen.getByText('点击上传 CSV 文件').click()
}

const openManager = () =>
  render(
    <>
      <KnowledgeBaseManager />
      <Notices />
    </>,
  )

test('creates a knowledge base, updates its number of entries, and deletes it after confirmation', async () => {
  const screen = await openManager()
  await screen.getByRole('button', { name: '新建' }).click()
  await screen.getByLabelText('名称').fill('  ')
  await expect.element(screen.getByRole('button', { name: '创建' })).toBeDisabled()
  await screen.getByLabelText('名称').fill(' 水晶 ')
  // A double tap creates only one.
  await screen.getByRole('button', { name: '创建' }).dblClick()
  await expect.element(screen.getByText('0 条目')).toBeVisible()
  const [collection, ...others] = await knowledgeBase.getCollections()
  expect(collection).toMatchObject({ name: ' 水晶 ', type: 'csv' })
  expect(others).toEqual([])

  await knowledgeBase.addEntries(collection!.id, [
    { primaryKey: '紫水晶', content: '安神', keywords: [], metadata: new Map() },
  ])
  await expect.element(screen.getByText('1 条目')).toBeVisible()
  await screen.getByTitle('删除').click()
  await screen.getByRole('button', { name: '删除', exact: true }).click()
  await expect.element(screen.getByText('暂无知识库')).toBeVisible()
})

test('opens the import wizard for a knowledge base', async () => {
  const onOpen = vi.fn()
  onTestFinished(onWindowEvent('solvane_open_overlay', onOpen))
  const { id } = await knowledgeBase.createCollection('水晶', 'csv')
  const screen = await openManager()
  await screen.getByTitle('导入数据').click()
  expect(onOpen).toHaveBeenCalledWith({ id: 'knowledge_import', params: { collectionId: id } })
})

test('imports a GBK table, and keeps the order of its columns and of the chosen keywords', async () => {
  const { id } = await knowledgeBase.createCollection('水晶', 'csv')
  const { screen, onSuccess } = await openWizard(id)
  // 测试,2024,色 in GBK, followed by a line feed
  const header = new Uint8Array([0xb2, 0xe2, 0xca, 0xd4, 0x2c, 0x32, 0x30, 0x32, 0x34, 0x2c, 0xc9, 0xab, 0x0a])
  await chooseFile(screen, [header, 'amethyst,calm/sleep,red'])
  await expect.element(screen.getByRole('radio', { name: '测试' })).toBeChecked()
  // All other columns contain keywords at first. Two taps remove this one, and add it again after the others.
  await screen.getByRole('button', { name: '2024' }).click()
  await screen.getByRole('button', { name: '2024' }).click()
  await expect.element(screen.getByText('red, calm/sleep')).toBeVisible()
  // A double tap imports the table only once.
  await screen.getByRole('button', { name: '开始导入' }).dblClick()
  await expect.poll(() => onSuccess.mock.calls.length).toBe(1)
  const [hit] = await knowledgeBase.search('amethyst')
  expect(hit!.entry.keywords).toEqual(['amethyst', 'red', 'calm', 'sleep'])
  expect((await knowledgeBase.getCollections())[0]!.entryCount).toBe(1)
})

test('rejects a file in UTF-16', async () => {
  const { screen } = await openWizard('any')
  // As spreadsheets save "Unicode text"
  await chooseFile(screen, [new Uint8Array([0xff, 0xfe, 0x0d, 0x54, 0x09, 0x00, 0x0a, 0x00, 0x31, 0x00])])
  await expect.element(screen.getByRole('alert')).toHaveTextContent('未能解析出数据，请检查格式。')
})

test('reports a table without rows, duplicate column names, and a deleted knowledge base', async () => {
  const { screen, onSuccess } = await openWizard('gone')
  await chooseFile(screen, ['名称,功效\n'])
  await expect.element(screen.getByRole('alert')).toHaveTextContent('未能解析出数据，请检查格式。')
  const repeated = '名称,功效,产地,功效\n紫水晶,安神,巴西,助眠'
  await screen.getByRole('radio', { name: '粘贴文本' }).click()
  await screen.getByLabelText('CSV 文本').fill(repeated)
  await screen.getByRole('button', { name: '下一步' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('不止一列叫「功效」，只会导入最后一列')
  await screen.getByRole('button', { name: '开始导入' }).click()
  await expect.element(screen.getByText('导入失败：Collection not found')).toBeVisible()
  // The pasted text can still be corrected.
  await screen.getByRole('button', { name: '上一步' }).click()
  await expect.element(screen.getByLabelText('CSV 文本')).toHaveValue(repeated)
  expect(onSuccess).not.toHaveBeenCalled()
})
