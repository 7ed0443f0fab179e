import { expect, test } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { ModelList } from './ModelList'

test('a key that was typed and not saved is still there when the dialog opens again', async () => {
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
