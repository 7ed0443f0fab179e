import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { alertDialog, Notices } from '@/ui/notices'
import { SnakeGameScreen } from './SnakeGameScreen'

test('a dialog pauses the game and receives the keys, and only the user resumes the game', async () => {
  const screen = await render(
    <>
      <SnakeGameScreen onBack={() => {}} />
      <Notices />
    </>,
  )
  void alertDialog('成就解锁')
  const paused = screen.getByRole('heading', { name: 'PAUSED' })
  await expect.element(paused).toBeInTheDocument()
  // The space presses the focused button of the dialog. In the game, it would resume.
  await userEvent.keyboard('{ArrowLeft} ')
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(paused).toBeVisible()
  await userEvent.keyboard(' ')
  await expect.element(paused).not.toBeInTheDocument()
})
