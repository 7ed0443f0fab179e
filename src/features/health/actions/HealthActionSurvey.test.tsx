import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { ACTION_SURVEY_QUESTIONS, actionPlan } from '@/services/wellness/actionPlan'
import { HealthActionSurvey } from './HealthActionSurvey'

test('a double tap on the last button saves one plan and goes back only once, even if saving is slow', async () => {
  let finishSaving = (_isSaved: boolean) => {}
  const write = vi.spyOn(actionPlan, 'write').mockReturnValue(new Promise((resolve) => (finishSaving = resolve)))
  const onBack = vi.fn()
  const screen = await render(<HealthActionSurvey profile={DEFAULT_USER_PROFILE} onBack={onBack} />)
  for (const { options } of ACTION_SURVEY_QUESTIONS.slice(0, -1)) {
    await screen.getByRole('button', { name: options[0]! }).click()
    await screen.getByRole('button', { name: '继续' }).click()
  }
  await screen.getByRole('button', { name: ACTION_SURVEY_QUESTIONS.at(-1)!.options[0]! }).click()
  await screen.getByRole('button', { name: '生成 7 项定制任务' }).dblClick()
  expect(write).toHaveBeenCalledOnce()
  finishSaving(true)
  await expect.poll(() => onBack).toHaveBeenCalled()
  expect(onBack).toHaveBeenCalledOnce()
})
