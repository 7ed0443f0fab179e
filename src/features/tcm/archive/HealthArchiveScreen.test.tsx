import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { writeText } from '@/platform/keyValueStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { bodyMetrics, enterBodyMetric } from '@/services/wellness/bodyMetrics'
import { HealthArchiveScreen } from './HealthArchiveScreen'
import { getWeightRisk, healthArchive } from './healthArchive'

test.each([
  ['a tall user who is only overweight', { weight: '95', height: '190' }, '正常'],
  ['a short user who is obese', { weight: '75', height: '160' }, '肥胖 (高风险)'],
  ['80 kg without a height', { weight: '80' }, '正常'],
  ['more than 80 kg without a height', { weight: '80.5' }, '肥胖 (高风险)'],
  ['an unknown weight', { height: '170' }, ''],
  ['an underweight user', { weight: '45', height: '170' }, ''],
])('rates the weight risk of %s', (_, metrics, risk) => {
  expect(getWeightRisk(metrics)).toBe(risk)
})

const open = () =>
  render(<HealthArchiveScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} onOpenBodyMetrics={() => {}} />)

test('shows critical readings as the health risk, unless the user has entered one', async () => {
  await bodyMetrics.write({ weight: '62', height: '172', blood_pressure: '205/128' })
  enterBodyMetric('heart_rate', '170')
  const screen = await open()
  await expect.element(screen.getByRole('button', { name: '健康风险 血压很高、静息心率很快' })).toBeVisible()
  await healthArchive.write({ healthRisk: '高血压' })
  await expect.element(screen.getByRole('button', { name: '健康风险 高血压' })).toBeVisible()
})

test('shows height and waist from the body metrics', async () => {
  await bodyMetrics.write({ height: '172.4', waist: '74' })
  const screen = await open()
  await expect.element(screen.getByText('172.4 厘米')).toBeVisible()
  await expect.element(screen.getByRole('button', { name: '腰围 74 厘米' })).toBeVisible()
})

test('shows emergency numbers to users who describe their feelings', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '心理情况' }).click()
  await expect.element(screen.getByRole('link', { name: '12356' })).toBeVisible()
  await screen.getByRole('textbox').fill('不想活了')
  await expect.element(screen.getByRole('alert')).toBeVisible()
})

test('an emptied health risk shows the one by weight again, and saving it keeps the other fields', async () => {
  await bodyMetrics.write({ weight: '62', height: '172' })
  // Records may also contain numbers, as in `smoking`.
  void writeText('solvane_health_archive_v1', JSON.stringify({ healthRisk: '高血压', smoking: 5, sleep: '早睡' }))
  const screen = await open()
  await screen.getByRole('button', { name: '健康风险 高血压' }).click()
  await screen.getByRole('textbox').fill('')
  await screen.getByRole('button', { name: '确认保存' }).click()
  await expect.element(screen.getByRole('button', { name: '健康风险 正常' })).toBeVisible()
  expect(healthArchive.read()).toEqual({ healthRisk: '', smoking: '5', sleep: '早睡' })
})
