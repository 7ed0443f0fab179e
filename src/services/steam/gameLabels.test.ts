import { expect, test } from 'vitest'
import { classifyGameCategory, getGamePublisher } from './gameLabels'

test.each([
  [{ genres: ['Action', 'RPG'] }, 'RPG'],
  [{ genres: ['独立', '动作'] }, '动作'],
  [{ tags: ['单人', '多人'] }, '多人'],
  [{ name: 'Farming Simulator', tags: ['Single-player'] }, '模拟'],
  [{ name: '无名' }, '未分类'],
])('the category of %o is %s', (game, category) => {
  expect(classifyGameCategory({ id: 1, name: '', ...game })).toBe(category)
})

test.each([
  [{ publishers: ['Steam', 'Valve'] }, 'Valve'],
  [{ publishers: ['  Electronic \n Arts '] }, 'EA'],
  [{ publishers: ['CAPCOM CO., LTD.'] }, 'Capcom'],
  [{ developers: ['Team  Cherry'] }, 'Team Cherry'],
  [{ provider: 'Steam', name: '足球', englishName: 'EA Sports' }, 'EA'],
  [{ provider: 'Steam', name: 'Sea of Dreams' }, 'Steam'],
])('the publisher of %o is %s', (game, publisher) => {
  expect(getGamePublisher({ id: 1, name: '', ...game })).toBe(publisher)
})
