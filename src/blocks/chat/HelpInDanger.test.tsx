import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { HelpInDanger } from './HelpInDanger'

afterEach(() => void vi.restoreAllMocks())

test('outside mainland China, whose numbers do not work there, offers the local emergency services first', async () => {
  const screen = await render(<HelpInDanger text="胸口痛" />)
  const getNumbers = () =>
    screen
      .getByRole('link')
      .elements()
      .map((link) => link.getAttribute('href'))
  expect(getNumbers()).toEqual(['tel:120', 'tel:110', 'tel:12356'])
  const options = new Intl.DateTimeFormat().resolvedOptions()
  vi.spyOn(Intl.DateTimeFormat.prototype, 'resolvedOptions').mockReturnValue({ ...options, timeZone: 'Asia/Taipei' })
  await screen.rerender(<HelpInDanger text="胸口很痛" />)
  expect(getNumbers()).toEqual(['tel:112', 'tel:120', 'tel:110', 'tel:12356'])
})
