import { expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { savedContent } from '@/services/knowledge/savedContent'
import { Notices } from '@/ui/notices'
import { SavedContentScreen } from './SavedContentScreen'

const open = () =>
  render(
    <>
      <SavedContentScreen />
      <Notices />
    </>,
  )

test('lists saved answers, the newest first, and filters them by text and by tag', async () => {
  await savedContent.add('喝什么茶', '陈皮 ABC', ['健康', 'agent_tcm_physician'])
  const screen = await open()
  await expect.element(screen.getByText('1 / 60')).toBeVisible()
  await savedContent.add('怎么布置书桌', '靠窗', [])
  await expect.element(screen.getByRole('listitem').first()).toHaveTextContent('怎么布置书桌')
  await screen.getByLabelText('搜索收藏').fill('abc')
  await expect.element(screen.getByText('怎么布置书桌')).not.toBeInTheDocument()
  await screen.getByRole('button', { name: '清空' }).click()
  // The tag with the id of an agent has its name.
  await screen.getByRole('button', { name: '#本草守望 · 岐黄', exact: true }).click()
  await expect.element(screen.getByText('怎么布置书桌')).not.toBeInTheDocument()
})

test('adds a tag only once, and clears the filter when no answer has its tag any more', async () => {
  await savedContent.add('喝什么茶', '陈皮')
  await savedContent.add('怎么布置书桌', '靠窗', ['家居'])
  const screen = await open()
  await screen.getByRole('button', { name: /^喝什么茶/ }).click()
  await screen.getByRole('button', { name: '管理标签' }).click()
  for (const tag of ['健康', '  ', ' 健康 ']) {
    await screen.getByLabelText('新标签').fill(tag)
    await userEvent.keyboard('{Enter}')
  }
  await expect.poll(() => savedContent.getAllTags()).toEqual(['健康', '家居'])
  expect(savedContent.getAll().map(({ tags }) => tags)).toEqual([['家居'], ['健康']])
  await screen.getByRole('button', { name: '#健康', exact: true }).click()
  await expect.element(screen.getByText('怎么布置书桌')).not.toBeInTheDocument()
  await screen.getByRole('button', { name: '移除标签 健康' }).click()
  await expect.element(screen.getByText('怎么布置书桌')).toBeVisible()
})

test('asks before deleting an answer, and reports a failure', async () => {
  await savedContent.add('喝什么茶', '陈皮')
  const screen = await open()
  await screen.getByRole('button', { name: /^喝什么茶/ }).click()
  await screen.getByRole('button', { name: '删除' }).click()
  await screen.getByRole('button', { name: '保留' }).click()
  expect(savedContent.getAll()).toHaveLength(1)
  vi.spyOn(savedContent, 'remove').mockResolvedValueOnce(false)
  await screen.getByRole('button', { name: '删除' }).click()
  await screen.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await expect.element(screen.getByRole('dialog')).toHaveTextContent('没有保存成功')
  await screen.getByRole('button', { name: '知道了' }).click()
  await screen.getByRole('button', { name: '删除' }).click()
  await screen.getByRole('dialog').getByRole('button', { name: '删除' }).click()
  await expect.element(screen.getByText(/^暂无收藏内容/)).toBeVisible()
})
