import { Activity, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { type RenderResult, render } from 'vitest-browser-react'
import { Form, PickerField, TextField } from './fields'

function Name({ onCommit }: { onCommit: (name: string) => void }) {
  const [name, setName] = useState('小')
  return <TextField label="名字" value={name} onChange={setName} onCommit={onCommit} />
}

const enter = () => page.getByLabelText('名字').fill('小明')
const unmount = (screen: RenderResult) => screen.unmount()

function hideApplication() {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  document.dispatchEvent(new Event('visibilitychange'))
  hidden.mockRestore()
}

test.each<[string, ((screen: RenderResult) => unknown)[], string[]]>([
  ['on blur', [enter, () => userEvent.tab()], ['小明']],
  ['on blur, even if it is unchanged', [() => page.getByLabelText('名字').click(), () => userEvent.tab()], ['小']],
  ['on Enter', [enter, () => userEvent.keyboard('{Enter}')], ['小明']],
  ['on unmount', [enter, unmount], ['小明']],
  ['when the application is hidden', [enter, hideApplication], ['小明']],
  ['only if the field was touched', [hideApplication], []],
])('commits a text %s, and never twice', async (_name, steps, committed) => {
  const onCommit = vi.fn()
  const screen = await render(<Name onCommit={onCommit} />)
  for (const step of steps) await step(screen)
  expect(onCommit.mock.calls.flat()).toEqual(committed)
  await screen.unmount()
  expect(onCommit.mock.calls.flat()).toEqual(committed)
})

test('a date stays as it was until another one has been typed completely', async () => {
  const onChange = vi.fn()
  const screen = await render(<PickerField type="date" label="截止日期" value="2026-11-05" onChange={onChange} />)
  const field = screen.getByLabelText('截止日期').element() as HTMLElement
  field.focus()
  await userEvent.keyboard('{Backspace}')
  await expect.element(screen.getByText('请选择')).toBeInTheDocument()
  field.blur()
  await expect.element(screen.getByText('2026-11-05')).toBeInTheDocument()
  expect(onChange).not.toHaveBeenCalled()
})

test.each<[string, (field: HTMLInputElement) => unknown]>([
  ['its last part has been deleted', () => userEvent.keyboard('{ArrowRight}{Backspace}{ArrowRight}{Backspace}')],
  [
    'the picker has deleted the rest, which browsers do not report',
    (field) => {
      field.value = ''
      field.blur()
    },
  ],
])('a date is removed when %s', async (_, deleteRest) => {
  const onChange = vi.fn()
  const screen = await render(<PickerField type="date" label="截止日期" value="2026-11-05" onChange={onChange} />)
  const field = screen.getByLabelText('截止日期').element() as HTMLInputElement
  field.focus()
  await userEvent.keyboard('{Backspace}')
  await deleteRest(field)
  expect(onChange.mock.calls).toEqual([['']])
})

test.each([
  ['whose year was typed with two digits', '0026-11-05', '{ArrowRight}'],
  ['that lacks its month', '2026-11-05', '{Backspace}'],
])('a form does not accept a date %s', async (_, date, keys) => {
  const onSubmit = vi.fn()
  const screen = await render(
    <Form onSubmit={onSubmit}>
      <PickerField type="date" label="截止日期" value={date} onChange={() => {}} />
      <button type="submit">保存</button>
    </Form>,
  )
  ;(screen.getByLabelText('截止日期').element() as HTMLElement).focus()
  await userEvent.keyboard(keys)
  await screen.getByRole('button').click()
  await expect.element(screen.getByLabelText('截止日期')).toHaveFocus()
  expect(onSubmit).not.toHaveBeenCalled()
})

test('a required field no longer shows its error once it is disabled', async () => {
  const createForm = (disabled: boolean) => (
    <Form onSubmit={() => {}}>
      <TextField label="任务" required disabled={disabled} value="" onChange={() => {}} />
      <button type="submit">新建</button>
    </Form>
  )
  const screen = await render(createForm(false))
  await screen.getByRole('button', { name: '新建' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请填写「任务」')
  await screen.rerender(createForm(true))
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
})

test('a field with `autoFocus` is focused when it appears, but not when a screen that covered it closes', async () => {
  const draw = (mode: 'visible' | 'hidden') => (
    <>
      <button type="button">帮助</button>
      <Activity mode={mode}>
        <TextField label="名字" autoFocus value="" onChange={() => {}} />
      </Activity>
    </>
  )
  const screen = await render(draw('visible'))
  const field = screen.getByLabelText('名字')
  await expect.element(field).toHaveFocus()
  await screen.rerender(draw('hidden'))
  await screen.getByRole('button').click()
  await screen.rerender(draw('visible'))
  await expect.element(field).toBeVisible()
  await expect.element(screen.getByRole('button')).toHaveFocus()
})
