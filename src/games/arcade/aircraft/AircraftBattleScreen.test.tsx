import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { AircraftBattleScreen } from './AircraftBattleScreen'

test('back first ends the battle and shows its result, then closes the screen', async () => {
  const onBack = vi.fn()
  const screen = await render(<AircraftBattleScreen onBack={onBack} />)
  await screen.getByRole('button', { name: '开始游戏' }).click()
  const back = screen.getByRole('button', { name: '返回', exact: true })
  await back.click()
  await expect.element(screen.getByText('你已提前终止本局。')).toBeVisible()
  expect(onBack).not.toHaveBeenCalled()
  await back.click()
  expect(onBack).toHaveBeenCalledOnce()
})
