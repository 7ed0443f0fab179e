import { Suspense } from 'react'
import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { lazyPart } from './lazyPart'

const Greeting = ({ name }: { name: string; onClose?: () => void }) => <p>{name}，早安</p>
const loadOnSecondTry = () =>
  vi.fn(async () => Greeting).mockRejectedValueOnce(new TypeError('Failed to fetch dynamically imported module'))

test('a screen that could not be fetched opens on another try', async () => {
  const Part = lazyPart(loadOnSecondTry())
  const screen = await render(
    <Suspense>
      <Part name="小满" />
    </Suspense>,
  )
  await screen.getByRole('button', { name: '重新打开' }).click()
  await expect.element(screen.getByText('小满，早安')).toBeVisible()
})

test('a dialog that could not be fetched closes, and opens the next time', async () => {
  const Part = lazyPart(loadOnSecondTry())
  const onClose = vi.fn()
  const dialog = (
    <Suspense>
      <Part name="小满" onClose={onClose} />
    </Suspense>
  )
  const screen = await render(dialog)
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  await screen.rerender(<p />)
  await screen.rerender(dialog)
  await expect.element(screen.getByText('小满，早安')).toBeVisible()
})
