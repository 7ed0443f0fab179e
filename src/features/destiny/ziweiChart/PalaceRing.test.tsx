import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { EARTHLY_BRANCHES, type EarthlyBranch } from '@/utils/calendar/elements'
import { PalaceRing } from './PalaceRing'

/** Renders a chart whose palace at 午 has the given stars, and returns a function that finds the cell of a branch. */
async function renderRing(starNames: readonly string[], bazi = '') {
  const stars = starNames.map((name) => ({ name, type: 'major', level: '庙' }))
  const palaces = EARTHLY_BRANCHES.map((zhi) => ({
    name: '兄弟宫',
    stars: zhi === '午' ? stars : [],
    gan: '甲',
    zhi,
    siHua: '',
    isMingGong: false,
    isShenGong: false,
  }))
  const basicInfo = { gender: '', solarDate: '', lunarDate: '', bazi }
  const screen = await render(
    <PalaceRing chart={{ palaces, mingZhu: '', shenZhu: '', wuXingJu: '水二局', basicInfo }} />,
  )
  const cells = screen.getByRole('article').elements()
  return (branch: EarthlyBranch) => cells[EARTHLY_BRANCHES.indexOf(branch)]!
}

test('the branches run clockwise around the square', async () => {
  const findCell = await renderRing([])
  const topLeft = findCell('巳').getBoundingClientRect()
  const topRight = findCell('申').getBoundingClientRect()
  const bottomRight = findCell('亥').getBoundingClientRect()
  const bottomLeft = findCell('寅').getBoundingClientRect()
  expect(topLeft.top).toBe(topRight.top)
  expect(bottomLeft.top).toBe(bottomRight.top)
  expect(topLeft.left).toBe(bottomLeft.left)
  expect(topRight.left).toBe(bottomRight.left)
  expect(topLeft.left).toBeLessThan(topRight.left)
  expect(topLeft.top).toBeLessThan(bottomLeft.top)
})

test('a palace grows with its stars', async () => {
  const findCell = await renderRing(['紫微', '天府', '左辅', '右弼', '文昌', '文曲', '天魁', '天钺', '禄存'])
  const cell = findCell('午')
  expect(cell.scrollHeight).toBeLessThanOrEqual(cell.clientHeight)
})

test('equal pillars of a birth cause no React warning about duplicate keys', async () => {
  const logError = vi.spyOn(console, 'error')
  await renderRing([], '甲子 丙子 甲子 甲子')
  expect(logError).not.toHaveBeenCalled()
  logError.mockRestore()
})
