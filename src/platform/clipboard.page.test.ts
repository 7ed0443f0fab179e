import { expect, test, vi } from 'vitest'
import { copyText } from './clipboard'

test('copies text inside a modal dialog, even without clipboard access', async () => {
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error('denied'))
  const selected = vi.spyOn(document, 'execCommand').mockImplementation(() => {
    const field = document.activeElement
    return field instanceof HTMLTextAreaElement && field.value === '12-31'
  })
  const dialog = document.createElement('dialog')
  document.body.append(dialog)
  dialog.showModal()
  expect(await copyText('12-31')).toBe(true)
  dialog.remove()
  selected.mockRestore()
})
