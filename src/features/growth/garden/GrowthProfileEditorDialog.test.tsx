import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { parentsCorner } from '../records/parentsCorner'
import { GrowthProfileEditorDialog } from './GrowthProfileEditorDialog'

test('requires a name and a valid birth date, and derives the stage from it until the user selects one', async () => {
  const onClose = vi.fn()
  const screen = await render(<GrowthProfileEditorDialog onClose={onClose} />)
  const nickname = screen.getByLabelText('昵称 / Nickname')
  const birthDate = screen.getByLabelText('出生日期 / Birth Date')
  const stage = screen.getByLabelText('成长阶段')
  const save = screen.getByRole('button', { name: '确认添加' })
  const refusals = [
    ['  ', '2016-03-05', '请填写昵称和出生日期'],
    ['一'.repeat(21), '2016-03-05', '昵称不超过 20 个字更便于识别'],
    ['米粒', '2999-03-05', '出生日期无效，请检查后重试'],
  ] as const
  for (const [name, date, problem] of refusals) {
    await nickname.fill(name)
    await birthDate.fill(date)
    await save.click()
    await expect.element(screen.getByText(problem)).toBeVisible()
  }
  await birthDate.fill('1990-03-05')
  await expect.element(stage).toHaveValue('CAREER')
  await stage.selectOptions('HIGHER_ED')
  await birthDate.fill('2016-03-05')
  await expect.element(stage).toHaveValue('HIGHER_ED')
  await save.click()
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce())
  expect(parentsCorner.read().children.at(-1)).toMatchObject({
    nickname: '米粒',
    currentStage: 'HIGHER_ED',
    guardians: [{ userId: 'default', relation: '家长', role: 'ADMIN' }],
  })
})
