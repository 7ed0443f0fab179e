import { afterEach, expect, test, vi } from 'vitest'
import { copyText } from './clipboard'

afterEach(() => void vi.restoreAllMocks())

test('copies text inside a modal dialog, even without clipboard access', async () => {
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('denied'))
  // Succeeds only if the text is selected in a field that could get the focus.
  vi.spyOn(document, 'execCommand').mockImplementation(() => {
    const field = document.activeElement
    return field instanceof HTMLTextAreaElement && field.value === '12-31'
  })
  const dialog = document.createElement('dialog')
  document.body.append(dialog)
  dialog.showModal()
  const isCopied = await copyText('12-31')
  dialog.remove()
  expect(isCopied).toBe(true)
})
