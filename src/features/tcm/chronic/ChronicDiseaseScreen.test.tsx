import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { ChronicDiseaseScreen } from './ChronicDiseaseScreen'

test('the page on strokes says at the top when to call an ambulance, and again in the notes', async () => {
  const screen = await render(<ChronicDiseaseScreen name="脑卒中(中风)" onBack={() => {}} />)
  const text = screen.getByRole('main').element().textContent
  expect(text.indexOf('拨打120')).toBeLessThan(text.indexOf('主要致病因素'))
  expect(text.lastIndexOf('拨打120')).toBeGreaterThan(text.indexOf('医嘱与注意事项'))
})
