import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { EARTHLY_BRANCHES, type EarthlyBranch } from '@/utils/calendar/elements'
import { PalaceRing } from './PalaceRing'

test('the branches run clockwise around the square, and a full palace shows all its stars', async () => {
  const stars = ['紫微', '天府', '左辅', '右弼', '文昌', '文曲', '天魁', '天钺', '禄存'].map((name) => ({
    name,
    type: 'major',
    level: '庙',
  }))
  const palaces = EARTHLY_BRANCHES.map((zhi) => ({
    name: zhi === '戌' ? '命宫' : '兄弟宫',
    stars: zhi === '午' ? stars : [],
    gan: '甲',
    zhi,
    siHua: '',
    isMingGong: zhi === '戌',
    isShenGong: false,
  }))
  const basicInfo = { gender: '', solarDate: '', lunarDate: '', bazi: '' }
  const screen = await render(
    <PalaceRing chart={{ palaces, mingZhu: '', shenZhu: '', wuXingJu: '水二局', basicInfo }} />,
  )
  const cells = screen.getByRole('article').elements()
  const findCell = (branch: EarthlyBranch) => cells[EARTHLY_BRANCHES.indexOf(branch)]!
  const topLeft = findCell('巳').getBoundingClientRect()
  const topRight = findCell('申').getBoundingClientRect()
  const bottomRight = findCell('亥').getBoundingClientRect()
  const bottomLeft = findCell('寅').getBoundingClientRect()
  expect([topLeft.left, topLeft.top, bottomRight.left, bottomRight.top]).toEqual([
    bottomLeft.left,
    topRight.top,
    topRight.left,
    bottomLeft.top,
  ])
  expect(topLeft.left).toBeLessThan(topRight.left)
  expect(topLeft.top).toBeLessThan(bottomLeft.top)
  const full = findCell('午')
  expect(full.scrollHeight).toBeLessThanOrEqual(full.clientHeight)
})
