import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { useStickToBottom } from './useStickToBottom'

/** A text that scrolls, in a page that also scrolls, because the text is taller than the page. */
function Output({ lines }: { lines: number }) {
  const text = Array.from({ length: lines }, (_, line) => `第${line}行`).join('\n')
  return (
    <div className="overflow-y-auto" style={{ height: 200 }}>
      <p>读到这里</p>
      <div data-testid="output" className="overflow-y-auto" style={{ height: 300 }}>
        <pre>{text}</pre>
        <div ref={useStickToBottom(text)} />
      </div>
    </div>
  )
}

test('scrolls to the end of growing text, but does not scroll the page around it', async () => {
  const screen = await render(<Output lines={50} />)
  const output = screen.getByTestId('output').element()
  /** In pixels; a fraction of one may remain. */
  const getDistanceToEnd = () => output.scrollHeight - output.clientHeight - output.scrollTop
  expect(getDistanceToEnd()).toBeLessThan(2)
  output.scrollTop = 0
  await screen.rerender(<Output lines={90} />)
  expect(getDistanceToEnd()).toBeLessThan(2)
  expect(output.parentElement?.scrollTop).toBe(0)
})
