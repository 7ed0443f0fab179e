import { Activity } from 'react'
import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { SurveyQuestion } from './SurveyQuestion'

const OPTIONS = Array.from({ length: 20 }, (_, index) => `选项 ${index}`)

test('scrolls up for a new question, but not when a screen that covered it closes', async () => {
  const show = (step: number, mode: 'visible' | 'hidden' = 'visible') => (
    <Activity mode={mode}>
      <main style={{ height: 300, overflow: 'auto' }}>
        <SurveyQuestion
          step={step}
          total={6}
          position=""
          kind=""
          title="睡得好吗？"
          options={OPTIONS}
          chosen={[]}
          onTap={() => {}}
        />
      </main>
    </Activity>
  )
  const screen = await render(show(1))
  const page = screen.getByRole('main').element()
  page.scrollTop = 500
  await screen.rerender(show(1, 'hidden'))
  await screen.rerender(show(1))
  await expect.poll(() => page.scrollTop).toBe(500)
  await screen.rerender(show(2))
  await expect.poll(() => page.scrollTop).toBe(0)
})
