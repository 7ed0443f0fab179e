import { afterEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { readText, replaceStore, writeText } from '@/platform/keyValueStore'
import { getSecretNames, openSecrets } from '@/platform/secretStore'
import { aiService } from '@/services/ai/aiService'
import { findModel, saveBuiltInModel } from '@/services/ai/models'
import { Notices } from '@/ui/notices'
import { ModelList } from './ModelList'

afterEach(() => void vi.restoreAllMocks())

test('restores an unsaved key when the dialog opens again', async () => {
  const screen = await render(<ModelList selectedId="" onSelect={() => {}} />)
  const openDialog = () => screen.getByRole('button', { name: '编辑 Kimi K2.5' }).click()
  const key = screen.getByLabelText('API Key')
  await openDialog()
  await key.fill('sk-1')
  await userEvent.keyboard('{Escape}')
  await expect.element(key).not.toBeInTheDocument()
  await openDialog()
  await expect.element(key).toHaveValue('sk-1')
})

test('adds the missing key of an imported model', async () => {
  vi.spyOn(aiService, 'testModel').mockResolvedValue(true)
  const imported = { id: 'custom-1', name: '我的', ServiceEndPoint: 'https://a.example/v1', deploymentName: 'm' }
  await writeText('customAIModels', JSON.stringify([imported]))
  const screen = await render(<ModelList selectedId="custom-1" onSelect={() => {}} />)
  await expect.element(screen.getByRole('button', { name: '我的 m · 未填写 API Key' })).toBeVisible()
  await screen.getByRole('button', { name: '编辑 我的' }).click()
  await screen.getByLabelText('API Key').fill('sk-1')
  await screen.getByRole('button', { name: '测试连通性' }).click()
  await screen.getByRole('button', { name: '保存配置' }).click()
  await expect.element(screen.getByRole('button', { name: '我的 m', exact: true })).toBeVisible()
  expect(findModel('custom-1').API_KEY).toBe('sk-1')
  expect(JSON.parse(readText('customAIModels')!)).toEqual([imported])
})

test('removes the key of a built-in model without a connection test', async () => {
  await saveBuiltInModel({ ...findModel('kimi-k2.5'), API_KEY: 'sk-1' })
  const screen = await render(<ModelList selectedId="" onSelect={() => {}} />)
  await screen.getByRole('button', { name: '编辑 Kimi K2.5' }).click()
  const save = screen.getByRole('button', { name: '保存配置' })
  await expect.element(save).toBeDisabled()
  await screen.getByLabelText('API Key').fill('')
  await save.click()
  await expect.element(save).not.toBeInTheDocument()
  expect(findModel('kimi-k2.5').API_KEY).toBe('')
})

test('keeps a custom model and its key while the key cannot be deleted', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  // Otherwise keys are only in memory, and deleting one can't fail.
  await openSecrets()
  const model = { id: 'custom-1', name: '我的', API_KEY: 'sk-1', ServiceEndPoint: 'https://a.example/v1' }
  await aiService.saveCustomModel(model)
  const screen = await render(
    <>
      <ModelList selectedId="" onSelect={() => {}} />
      <Notices />
    </>,
  )
  const remove = async () => {
    await screen.getByRole('button', { name: '删除模型' }).click()
    await screen.getByRole('button', { name: '删除', exact: true }).click()
  }
  // To delete a key, the others are read and saved again.
  const reading = vi.spyOn(IDBObjectStore.prototype, 'get').mockImplementation(() => {
    throw new Error('Internal error')
  })
  await remove()
  await screen.getByRole('dialog', { name: '没有保存成功' }).getByRole('button', { name: '知道了' }).click()
  expect(findModel('custom-1').API_KEY).toBe('sk-1')
  reading.mockRestore()
  await remove()
  await expect.element(screen.getByText('我的')).not.toBeInTheDocument()
  expect(getSecretNames()).toEqual([])
})

test('keeps the input if a new model could not be saved', async () => {
  vi.spyOn(aiService, 'testModel').mockResolvedValue(true)
  const screen = await render(<ModelList selectedId="" onSelect={() => {}} />)
  await screen.getByRole('button', { name: '新增自定义模型' }).click()
  const fields = {
    显示名称: '我的',
    '接口地址 (Endpoint)': 'https://a.example/v1',
    '模型名称 (Model Name)': 'm',
    'API Key': 'sk-1',
  }
  for (const [label, text] of Object.entries(fields)) await screen.getByLabelText(label).fill(text)
  await screen.getByRole('button', { name: '测试连通性' }).click()
  // After an import, nothing can be saved until the application restarts.
  await replaceStore([], { clear: false })
  await screen.getByRole('button', { name: '保存配置' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('没有保存成功')
  await expect.element(screen.getByLabelText('显示名称')).toHaveValue('我的')
})
