import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { writeText } from '@/platform/keyValueStore'
import { Notices } from '@/ui/notices'
import { CALIBRATION_MS } from './CricketScanScreen'
import { CyberCricketScreen } from './CyberCricketScreen'
import { COUNTDOWN_STEP_MS, TURN_MS } from './cricketBattle'
import { CRICKET_STORE_KEY, NO_FLASH_SALE } from './cricketRecords'
import { cyberCricketStore, initMockData, setGamePhase, unequipPart } from './cricketStore'
import { CLOSING_MS, SCAN_MS } from './useCatch'

const openGame = () =>
  render(
    <>
      <CyberCricketScreen onBack={() => {}} />
      <Notices />
    </>,
  )

beforeEach(async () => {
  await writeText(CRICKET_STORE_KEY, '{}')
  initMockData()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('a battle runs from the scan to its reward, which is paid once', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  // With all its parts, the first cricket would not pass the scan.
  unequipPart('c-01', 'LEG')
  setGamePhase('SCANNING')
  const screen = await openGame()
  const start = screen.getByRole('button', { name: '校准中...' })
  await expect.element(start).toBeDisabled()
  await vi.advanceTimersByTimeAsync(CALIBRATION_MS)
  await screen.getByRole('button', { name: '>> 神经连接 <<' }).click()
  await expect.element(screen.getByText('准备!')).toBeVisible()
  await vi.advanceTimersByTimeAsync(5 * COUNTDOWN_STEP_MS)
  await expect.element(screen.getByText('准备!')).not.toBeInTheDocument()
  // More turns than the cricket needs to win.
  await vi.advanceTimersByTimeAsync(10 * TURN_MS)
  await expect.element(screen.getByRole('heading', { name: '战斗结束: 胜利!' })).toBeVisible()
  expect(cyberCricketStore.read()).toMatchObject({ credits: 1180, myCrickets: [{ level: 2, exp: 20 }] })
})

test('shows no result of the last battle after a restart', async () => {
  setGamePhase('RESULT')
  const screen = await openGame()
  await expect.element(screen.getByRole('heading', { name: '战斗结束', exact: true })).toBeVisible()
  await screen.getByRole('button', { name: '返回大厅' }).click()
  await expect.element(screen.getByRole('button', { name: '进入竞技场' })).toBeVisible()
})

test('asks for confirmation only before spending a point that would bar the cricket from the arena', async () => {
  // One more point for 算力 (TFLOPS) would exceed the limit of 120.
  void cyberCricketStore.change((game) => ({
    ...game,
    myCrickets: game.myCrickets.map((cricket) => ({ ...cricket, baseTflops: 118, attributePoints: 1 })),
  }))
  setGamePhase('GARAGE')
  const screen = await openGame()
  const points = () => cyberCricketStore.read().myCrickets[0]!.attributePoints
  await screen.getByRole('button', { name: '+ 算力' }).click()
  await screen.getByRole('button', { name: '留着点数' }).click()
  expect(points()).toBe(1)
  await screen.getByRole('button', { name: '+ 攻击' }).click()
  expect(points()).toBe(0)
})

test('a trade names the part that it takes, takes no other, and can be made only once', async () => {
  // Both parts are good enough. The game takes the first one, not the cheaper one.
  const shell = cyberCricketStore.read().myParts.find(({ type }) => type === 'SHELL')!
  const parts = [
    { ...shell, id: 'strong', name: '虚空灵盾外壳', rarity: 'epic' as const },
    { ...shell, id: 'weak', name: '废铁灵盾外壳' },
  ]
  const item = { id: 'market-0', part: { ...shell, id: 'new' }, price: 0, haggled: false, sold: false }
  const items = [{ ...item, tradeRequirement: { type: 'SHELL' as const, rarity: 'common' as const } }]
  const market = { isOpen: true, reasonKey: '', nextRefresh: Date.now() + 60_000, flashSale: NO_FLASH_SALE, items }
  void cyberCricketStore.change((game) => ({ ...game, myParts: parts, marketState: market }))
  setGamePhase('MARKET')
  const screen = await openGame()
  await screen.getByRole('button', { name: '用 虚空灵盾外壳 交换' }).click()
  expect(cyberCricketStore.read().myParts.map(({ id }) => id)).toEqual(['weak', 'new'])
  await expect.element(screen.getByRole('button', { name: '交换', exact: true })).toBeDisabled()
})

/** Opens the garage, starts a scan and closes its dialog. The scan will find an ordinary cricket. */
async function scanInGarage() {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  setGamePhase('GARAGE')
  const screen = await openGame()
  await screen.getByRole('button', { name: '捕捉新蛐蛐' }).click()
  await screen.getByRole('button', { name: '开始扫描 ($200)' }).click()
  await screen.getByRole('button', { name: '关闭' }).click()
  return screen
}

test('a scan reopens its closed dialog with the result, and adopting the cricket closes it', async () => {
  const screen = await scanInGarage()
  await vi.advanceTimersByTimeAsync(SCAN_MS)
  await screen.getByRole('button', { name: '收编入库' }).click()
  expect(cyberCricketStore.read()).toMatchObject({ credits: 800, myCrickets: [{ id: 'c-01' }, { level: 1 }] })
  await vi.advanceTimersByTimeAsync(CLOSING_MS)
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
})

test('leaving the garage cancels a scan, which then costs nothing', async () => {
  const screen = await scanInGarage()
  await screen.getByRole('button', { name: '返回大厅' }).click()
  await vi.advanceTimersByTimeAsync(SCAN_MS)
  expect(cyberCricketStore.read()).toMatchObject({ credits: 1000, myCrickets: [{ id: 'c-01' }] })
})
