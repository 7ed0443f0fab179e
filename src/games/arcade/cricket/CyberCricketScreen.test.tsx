import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { writeText } from '@/platform/keyValueStore'
import { Notices } from '@/ui/notices'
import { CyberCricketScreen } from './CyberCricketScreen'
import { CRICKET_STORE_KEY, NO_FLASH_SALE } from './cricketRecords'
import { cyberCricketStore, initMockData, setGamePhase, unequipPart } from './cricketStore'

const open = () =>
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
  unequipPart('c-01', 'LEG')
  setGamePhase('SCANNING')
  const screen = await open()
  const start = screen.getByRole('button', { name: '校准中...' })
  await expect.element(start).toBeDisabled()
  await vi.advanceTimersByTimeAsync(1500)
  await screen.getByRole('button', { name: '>> 神经连接 <<' }).click()
  await expect.element(screen.getByText('准备!')).toBeVisible()
  await vi.advanceTimersByTimeAsync(5000)
  await expect.element(screen.getByText('准备!')).not.toBeInTheDocument()
  await vi.advanceTimersByTimeAsync(10 * 1500)
  await expect.element(screen.getByRole('heading', { name: '战斗结束: 胜利!' })).toBeVisible()
  expect(cyberCricketStore.read()).toMatchObject({ credits: 1180, myCrickets: [{ level: 2, exp: 20 }] })
})

test('shows no result of the last battle after a restart', async () => {
  setGamePhase('RESULT')
  const screen = await open()
  await expect.element(screen.getByRole('heading', { name: '战斗结束', exact: true })).toBeVisible()
  await screen.getByRole('button', { name: '返回大厅' }).click()
  await expect.element(screen.getByRole('button', { name: '进入竞技场' })).toBeVisible()
})

test('asks for confirmation before spending a point that would bar the cricket from the arena', async () => {
  void cyberCricketStore.change((game) => ({
    ...game,
    myCrickets: game.myCrickets.map((cricket) => ({ ...cricket, baseTflops: 118, attributePoints: 1 })),
  }))
  setGamePhase('GARAGE')
  const screen = await open()
  const points = () => cyberCricketStore.read().myCrickets[0]!.attributePoints
  await screen.getByRole('button', { name: '+ 算力' }).click()
  await screen.getByRole('button', { name: '留着点数' }).click()
  expect(points()).toBe(1)
  await screen.getByRole('button', { name: '+ 攻击' }).click()
  expect(points()).toBe(0)
})

test('a trade names the part that it takes, and takes no other', async () => {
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
  const screen = await open()
  await screen.getByRole('button', { name: '用 虚空灵盾外壳 交换' }).click()
  expect(cyberCricketStore.read().myParts.map(({ id }) => id)).toEqual(['weak', 'new'])
  await expect.element(screen.getByRole('button', { name: '交换', exact: true })).toBeDisabled()
})

test('a scan reopens its closed dialog with the result, and costs nothing if the user leaves the garage', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(Math, 'random').mockReturnValue(0.5)
  setGamePhase('GARAGE')
  const screen = await open()
  const search = async () => {
    await screen.getByRole('button', { name: '捕捉新蛐蛐' }).click()
    await screen.getByRole('button', { name: '开始扫描 ($200)' }).click()
    await screen.getByRole('button', { name: '关闭' }).click()
  }
  await search()
  await vi.advanceTimersByTimeAsync(2000)
  await screen.getByRole('button', { name: '收编入库' }).click()
  await vi.advanceTimersByTimeAsync(800)
  expect(cyberCricketStore.read()).toMatchObject({ credits: 800, myCrickets: [{ id: 'c-01' }, { level: 1 }] })
  await search()
  await screen.getByRole('button', { name: '返回大厅' }).click()
  await vi.advanceTimersByTimeAsync(2000)
  expect(cyberCricketStore.read().credits).toBe(800)
})
