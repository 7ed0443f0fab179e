import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import * as files from '@/platform/files'
import { aiService } from '@/services/ai/aiService'
import { savedAnswers } from '@/services/knowledge/savedContent'
import { onWindowEvent } from '@/services/windowEvents'
import { GoodLuckSign } from './GoodLuckSign'

vi.mock('@/platform/files', { spy: true })

test('requests one AI reading for each sign, can save it as a favourite, and exports a wallpaper', async () => {
  const ask = vi.spyOn(aiService, 'generateContentStream').mockResolvedValue('今日主旨\n先做一件小事')
  const onBadge = vi.fn()
  const stop = onWindowEvent('solvane_badge_action', onBadge)
  const random = vi.spyOn(Math, 'random').mockReturnValue(0)
  const screen = await render(<GoodLuckSign />)
  await screen.getByRole('button', { name: '抽个好运签' }).click()
  random.mockRestore()
  expect(onBadge).toHaveBeenCalledWith({ actionId: 'draw_good_luck_sign' })

  const saveFile = vi.mocked(files.saveFile).mockResolvedValue(true)
  await screen.getByRole('button', { name: '分享为壁纸' }).click()
  await vi.waitFor(() => expect(saveFile).toHaveBeenCalledOnce())
  const [name, picture] = saveFile.mock.lastCall!
  expect(name).toMatch(/^solvane_fortune_\d+\.png$/)
  expect(await createImageBitmap(picture as Blob)).toMatchObject({ width: 1080, height: 1920 })

  await screen.getByRole('button', { name: '解签' }).click()
  await expect.element(screen.getByText('先做一件小事')).toBeVisible()
  await screen.getByRole('button', { name: '收藏' }).click()
  await expect.element(screen.getByRole('button', { name: '已收藏' })).toBeVisible()
  expect(savedAnswers.read()).toMatchObject([{ query: '解签：乾·元亨利贞', tags: ['好运签', '事业/成长'] }])
  await screen.getByRole('button', { name: '关闭' }).click()
  await screen.getByRole('button', { name: '解签' }).click()
  await screen.getByRole('button', { name: '已收藏' }).click()
  expect(savedAnswers.read()).toEqual([])
  expect(ask).toHaveBeenCalledOnce()

  await screen.getByRole('button', { name: '关闭' }).click()
  await screen.getByRole('button', { name: '收起福报' }).click()
  await screen.getByRole('button', { name: '抽个好运签' }).click()
  await screen.getByRole('button', { name: '解签' }).click()
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(2))
  stop()
})
