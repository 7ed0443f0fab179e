import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { ChakraDetailScreen } from './ChakraDetailScreen'

test('shows the date of the last test, but not an unreadable one', async () => {
  const content = (chakraLastUpdated: string) => (
    <ChakraDetailScreen
      profile={{ ...DEFAULT_USER_PROFILE, chakraLastUpdated }}
      onBack={() => {}}
      onOpenTest={() => {}}
    />
  )
  const screen = await render(content('2026-01-05T08:00:00.000Z'))
  await expect.element(screen.getByText('2026/1/5')).toBeVisible()
  await screen.rerender(content('yesterday'))
  await expect.element(screen.getByText('总体指数')).toHaveTextContent(/\/100$/)
})
