import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { NutritionIntakeCalculator } from './NutritionIntakeCalculator'

test('tells underweight users why losing weight is harmful, and hides figures until the next calculation', async () => {
  const profile = { ...DEFAULT_USER_PROFILE, age: 30 }
  const screen = await render(<NutritionIntakeCalculator profile={profile} initialHeight="170" initialWeight="60" />)
  const figures = screen.getByRole('heading', { name: '每日建议' })
  await screen.getByRole('radio', { name: '减脂' }).click()
  await screen.getByRole('button', { name: '计算热量缺口' }).click()
  await expect.element(figures).toBeVisible()

  // With this weight, the user would be underweight.
  await screen.getByLabelText('体重 (kg)').fill('45')
  await expect.element(screen.getByText('你的体重已经偏轻')).toBeVisible()
  await expect.element(figures).not.toBeInTheDocument()
  await screen.getByRole('radio', { name: '保持体重' }).click()
  await expect.element(figures).not.toBeInTheDocument()
  await screen.getByRole('button', { name: '计算热量缺口' }).click()
  await expect.element(figures).toBeVisible()
})

test('figures cleared because losing weight is harmful do not reappear while the weight is edited', async () => {
  const teenager = { ...DEFAULT_USER_PROFILE, age: 15 }
  const screen = await render(<NutritionIntakeCalculator profile={teenager} initialHeight="160" initialWeight="50" />)
  const calculate = screen.getByRole('button', { name: '计算热量缺口' })
  await calculate.click()
  await expect.element(screen.getByRole('heading', { name: '每日建议' })).toBeVisible()
  await screen.getByRole('radio', { name: '减脂' }).click()
  await calculate.click()
  await expect.element(screen.getByText('18岁以前身体还在长')).toBeVisible()
  await screen.getByLabelText('体重 (kg)').fill('')
  await expect.element(screen.getByText('18岁以前身体还在长')).not.toBeInTheDocument()
  await expect.element(screen.getByRole('heading', { name: '每日建议' })).not.toBeInTheDocument()
})

test('hides figures for losing weight once the profile says that the user is a child', async () => {
  const calculatorAt = (age: number) => (
    <NutritionIntakeCalculator profile={{ ...DEFAULT_USER_PROFILE, age }} initialHeight="165" initialWeight="60" />
  )
  const screen = await render(calculatorAt(30))
  await screen.getByRole('radio', { name: '减脂' }).click()
  await screen.getByRole('button', { name: '计算热量缺口' }).click()
  const figures = screen.getByRole('heading', { name: '每日建议' })
  await expect.element(figures).toBeVisible()
  await screen.rerender(calculatorAt(12))
  await expect.element(figures).not.toBeInTheDocument()
  await screen.getByLabelText('体重 (kg)').fill('')
  await expect.element(figures).not.toBeInTheDocument()
})
