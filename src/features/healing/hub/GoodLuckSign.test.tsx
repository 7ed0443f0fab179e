import { afterEach, expect, onTestFinished, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import * as files from '@/platform/files'
import { aiService } from '@/services/ai/aiService'
import { savedAnswers } from '@/services/knowledge/savedContent'
import { onWindowEvent } from '@/services/windowEvents'
import { GoodLuckSign } from './GoodLuckSign'

// Browsers don't let `vi.spyOn` replace the exports of a module.
vi.mock('@/platform/files', { spy: true })

afterEach(() => void vi.restoreAllMocks())

/** Opens the page and draws the first sign, 乾. */
async function drawSign() {
  const ask = vi.spyOn(aiService, 'generateContentStream').mockResolvedValue('今日主旨\n先做一件小事')
  const screen = await render(<GoodLuckSign />)
  const random = vi.spyOn(Math, 'random').mockReturnValue(0)
  await screen.getByRole('button', { name: '抽个好运签' }).click()
  random.mockRestore()
  return { screen, ask }
}

test('drawing a sign counts for the badges', async () => {
  const onBadgeAction = vi.fn()
  onTestFinished(onWindowEvent('solvane_badge_action', onBadgeAction))
  await drawSign()
  expect(onBadgeAction).toHaveBeenCalledWith({ actionId: 'draw_good_luck_sign' })
})

test('exports the sign as a wallpaper', async () => {
  const saveFile = vi.mocked(files.saveFile).mockResolvedValueOnce(true)
  const { screen } = await drawSign()
  await screen.getByRole('button', { name: '分享为壁纸' }).click()
  await vi.waitFor(() => expect(saveFile).toHaveBeenCalledOnce())
  const [name, picture] = saveFile.mock.lastCall!
  expect(name).toMatch(/^solvane_fortune_\d+\.png$/)
  expect(await createImageBitmap(picture as Blob)).toMatchObject({ width: 1080, height: 1920 })
})

test('adds the AI reading to the favourites, and removes it again', async () => {
  const { screen } = await drawSign()
  await screen.getByRole('button', { name: '解签' }).click()
  await screen.getByRole('button', { name: '收藏' }).click()
  await expect.element(screen.getByRole('button', { name: '已收藏' })).toBeVisible()
  expect(savedAnswers.read()).toMatchObject([{ query: '解签：乾·元亨利贞', tags: ['好运签', '事业/成长'] }])
  await screen.getByRole('button', { name: '已收藏' }).click()
  expect(savedAnswers.read()).toEqual([])
})

test('requests one AI reading for each sign, even if it is opened twice', async () => {
  const { screen, ask } = await drawSign()
  const openReading = () => screen.getByRole('button', { name: '解签' }).click()
  const closeReading = () => screen.getByRole('button', { name: '关闭' }).click()
  await openReading()
  await expect.element(screen.getByText('先做一件小事')).toBeVisible()
  await closeReading()
  await openReading()
  await expect.element(screen.getByText('先做一件小事')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()

  await closeReading()
  await screen.getByRole('button', { name: '收起福报' }).click()
  await screen.getByRole('button', { name: '抽个好运签' }).click()
  await openReading()
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(2))
})
