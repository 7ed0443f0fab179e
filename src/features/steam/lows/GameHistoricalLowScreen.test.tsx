import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText, writeText } from '@/platform/keyValueStore'
import { Notices } from '@/ui/notices'
import { GameHistoricalLowScreen } from './GameHistoricalLowScreen'
import { DEFAULT_GAME_PUBLISHERS, GAME_LOW_STORAGE_KEYS } from './trackerStore'

const open = () =>
  render(
    <>
      <GameHistoricalLowScreen onBack={() => {}} />
      <Notices />
    </>,
  )
const readStored = (name: keyof typeof GAME_LOW_STORAGE_KEYS) =>
  JSON.parse(readText(GAME_LOW_STORAGE_KEYS[name]) ?? 'null')

test('adds a game, with a discount that is still in the input fields', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '新增游戏' }).click()
  await screen.getByRole('textbox', { name: '游戏名称' }).fill(' 战神 ')
  await screen.getByLabelText('上市日期').fill('2022-01-14')
  await screen.getByRole('textbox', { name: '原价' }).fill('279')
  await screen.getByRole('combobox', { name: '折扣率', exact: true }).selectOptions('-50%')
  await screen.getByLabelText('打折日期').fill('2023-06-29')
  // Without a tap on 添加折扣记录.
  await screen.getByRole('button', { name: '保存' }).click()

  const card = screen.getByRole('listitem').filter({ hasText: '战神' })
  await expect.element(card).toHaveTextContent('入价: ¥-')
  await expect.element(card).toHaveTextContent('史低 ¥140')
  expect(readStored('games')).toMatchObject([
    { publisherId: '1', name: '战神', discountHistory: { '-50%': '2023-06-29T00:00:00.000Z' } },
  ])
})

test('does not save a game whose price is not a number, and says so', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '新增游戏' }).click()
  await screen.getByRole('textbox', { name: '游戏名称' }).fill('战神')
  await screen.getByLabelText('上市日期').fill('2022-01-14')
  await screen.getByRole('textbox', { name: '原价' }).fill('279')
  await screen.getByRole('textbox', { name: '入价' }).fill('很多')
  await screen.getByRole('button', { name: '保存' }).click()
  await expect.element(screen.getByText('入价要写成数字')).toBeVisible()
  expect(readStored('games')).toEqual([])
})

test('deletes a publisher with its games, and restores both on undo', async () => {
  await writeText(
    GAME_LOW_STORAGE_KEYS.games,
    '[{"id":"a","publisherId":"1","name":"战神","releaseDate":"2022-01-14"}]',
  )
  const screen = await open()
  const card = screen.getByRole('listitem').filter({ hasText: '战神' })
  await expect.element(card).toBeVisible()
  await screen.getByRole('button', { name: '展开', exact: true }).click()
  await screen.getByRole('button', { name: '删除索尼发行' }).click()
  await expect.element(screen.getByRole('heading', { name: '华纳兄弟 · 数据概览' })).toBeVisible()
  expect(readStored('games')).toEqual([])
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.element(card).toBeVisible()
  expect(readStored('publishers')).toEqual(DEFAULT_GAME_PUBLISHERS)
})

test('on opening, restores missing publishers and repairs invalid data', async () => {
  await writeText(GAME_LOW_STORAGE_KEYS.publishers, '[]')
  // A day among the versions comes from the import of a spreadsheet with shifted columns.
  await writeText(GAME_LOW_STORAGE_KEYS.customVersions, '["2024-01-05","黄金版"]')
  await writeText(GAME_LOW_STORAGE_KEYS.games, '[{"id":"a","publisherId":"1","name":"旧记录","releaseDate":5}]')
  const screen = await open()
  await expect.element(screen.getByRole('listitem').filter({ hasText: '旧记录' })).toHaveTextContent('上市: -')
  expect(readStored('publishers')).toEqual(DEFAULT_GAME_PUBLISHERS)
  expect(readStored('customVersions')).toEqual(['黄金版'])
})

test('adds a discount rate only once, and can delete one that no game uses', async () => {
  const screen = await open()
  await screen.getByRole('tab', { name: '管理' }).click()
  const field = screen.getByRole('textbox', { name: '折扣管理' })
  // Both texts are the same rate.
  for (const text of ['45', '-45%']) {
    await field.fill(text)
    await screen.getByRole('button', { name: '添加' }).first().click()
    await expect.element(field).toHaveValue('')
  }
  expect(readStored('customRates')).toEqual(['-45%'])
  await screen.getByRole('button', { name: '删除-45%' }).click()
  expect(readStored('customRates')).toEqual([])
})
