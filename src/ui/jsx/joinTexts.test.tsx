import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'

test('adjacent texts become one text node, and inputs after them keep their content', async () => {
  const draw = (count: number, unit?: string) => (
    <p>
      {count} {unit}
      <input aria-label="备注" />
    </p>
  )
  const screen = await render(draw(3, '次'))
  await screen.getByRole('textbox').fill('晨跑')
  await screen.rerender(draw(4))
  await screen.rerender(draw(5, '次'))
  const texts = [...screen.container.querySelector('p')!.childNodes].filter((node) => node.nodeType === Node.TEXT_NODE)
  expect(texts.map((text) => text.textContent)).toEqual(['5 次'])
  await expect.element(screen.getByRole('textbox')).toHaveValue('晨跑')
})
