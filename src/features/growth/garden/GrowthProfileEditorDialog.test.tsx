import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { parentsCorner } from '../records/parentsCorner'
import { GrowthProfileEditorDialog } from './GrowthProfileEditorDialog'

async function open() {
  const onClose = vi.fn()
  const screen = await render(<GrowthProfileEditorDialog onClose={onClose} />)
  return {
    screen,
    onClose,
    nickname: screen.getByLabelText('昵称 / Nickname'),
    birthDate: screen.getByLabelText('出生日期 / Birth Date'),
    save: screen.getByRole('button', { name: '确认添加' }),
  }
}

test.each([
  ['  ', '2016-03-05', '请填写昵称和出生日期'],
  ['一'.repeat(21), '2016-03-05', '昵称不超过 20 个字更便于识别'],
  ['米粒', '2999-03-05', '出生日期无效，请检查后重试'],
])('does not save the nickname "%s" with the birth date %s', async (name, date, problem) => {
  const { screen, onClose, nickname, birthDate, save } = await open()
  await nickname.fill(name)
  await birthDate.fill(date)
  await save.click()
  await expect.element(screen.getByText(problem)).toBeVisible()
  expect(onClose).not.toHaveBeenCalled()
})

test('derives the stage from the birth date until the user selects one', async () => {
  const { screen, birthDate } = await open()
  const stage = screen.getByLabelText('成长阶段')
  await birthDate.fill('1990-03-05')
  await expect.element(stage).toHaveValue('CAREER')
  await stage.selectOptions('HIGHER_ED')
  await birthDate.fill('2016-03-05')
  await expect.element(stage).toHaveValue('HIGHER_ED')
})

test('adds a profile with the user as its guardian', async () => {
  const { onClose, nickname, birthDate, save } = await open()
  await nickname.fill('米粒')
  await birthDate.fill('2016-03-05')
  await save.click()
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  expect(parentsCorner.read().children.at(-1)).toMatchObject({
    nickname: '米粒',
    currentStage: 'STUDENT',
    guardians: [{ userId: 'default', relation: '家长', role: 'ADMIN' }],
  })
})
