import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { Covered } from './Covered'

const close = vi.fn()

function Part() {
  useUnmount(close)
  return null
}

type AppProps = { open?: boolean; covered?: boolean; hasPart?: boolean }

function App({ open = true, covered = false, hasPart = true }: AppProps) {
  return open && <Covered covered={covered}>{hasPart && <Part />}</Covered>
}

test.each<[string, AppProps[], number]>([
  ['once when a screen closes', [{}, { open: false }], 1],
  ['never when a screen is covered and uncovered', [{}, { covered: true }, {}, { covered: true }, {}], 0],
  ['once when a screen closes while another one covers it', [{}, { covered: true }, { open: false }], 1],
  ['once when its component is removed', [{}, { hasPart: false }, { open: false }], 1],
  [
    'once when its component is removed while the screen is covered',
    [{}, { covered: true }, { covered: true, hasPart: false }, { hasPart: false }],
    1,
  ],
])('calls the callback of useUnmount %s', async (_name, [first, ...next], times) => {
  close.mockClear()
  const { rerender } = await render(<App {...first} />)
  for (const props of next) await rerender(<App {...props} />)
  expect(close).toHaveBeenCalledTimes(times)
})
