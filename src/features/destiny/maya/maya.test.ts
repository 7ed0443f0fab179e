import { expect, test } from 'vitest'
import { parseDateKey } from '@/utils/days'
import { computeMayaBirth } from './birthReading'
import { calculateEnergyScore, calculateMayaDate, MAYA_PORTAL_DAYS } from './mayaCalendar'
import { computeMayaDay } from './mayaDay'
import { describeForReading } from './mayaInformation'

test.each([
  ['2025-09-23', 183, '磁性的蓝夜'],
  ['2025-09-22', 182, '宇宙的白风'],
  ['2026-06-10', 183, '磁性的蓝夜'],
  ['2024-02-29', 131, '磁性的蓝猴'],
  ['2000-01-01', 146, '电力的白世界桥'],
  ['1991-01-01', 239, '超频的蓝风暴'],
  ['2024-07-26', 19, '韵律的蓝风暴'],
])('%s is kin %i, %s', (day, kin, fullName) => {
  expect(calculateMayaDate(parseDateKey(day)!)).toMatchObject({ kin, fullName })
})

test('scores rise from 60 to 90 within 31 days, and portal days score 10 points more', () => {
  expect(MAYA_PORTAL_DAYS.size).toBe(51)
  expect([31, 32, 183, 239, 123].map(calculateEnergyScore)).toEqual([60, 61, 88, 82, 90])
  // 1, 154 and 260 are portal days. 32 and 123, a multiple of 31 days away from the first two, are not.
  expect([1, 154, 260].map(calculateEnergyScore)).toEqual([71, 100, 82])
})

test('without a birthday, returns the example chart, with the same texts each time', () => {
  const { isExample, reading, network, traits, description } = computeMayaBirth('')
  expect(isExample).toBe(true)
  expect(reading.lifePurpose.details).toContain('疗愈陪伴')
  expect(reading.lifePurpose.actionGuide).toContain('设好闹钟')
  expect(reading.personalTraits).toEqual({
    strengths: ['专注投入', '勇于探索', '边界感清晰', '自律稳定', '适应力佳'],
    challenges: ['害怕冲突而回避表达', '阶段性失去动力', '情绪波动较大'],
  })
  expect(reading.energyField.balanceSuggestion).toMatch(/^上午多用疗愈能量场.*让洞察能量场/)
  expect(reading.quote).toEqual({ content: '种下什么，就耐心等什么发芽。', author: '玛雅智者' })
  expect(network.map(({ type, seal, description: text }) => [type, seal.name, text.split('，').at(-1)])).toEqual([
    ['指引', '黄种子', '散发生命光芒'],
    ['主图腾', '蓝风暴', '连接宇宙节奏'],
    ['挑战', '黄太阳', '在变化中保持中心'],
    ['支持', '白镜', '内在潜能无限'],
    ['推动', '蓝猴', '拥有独特天赋'],
  ])
  expect(traits).toEqual(['开拓者', '直觉敏锐', '适应力佳', '领导力'])
  expect(description).toMatch(/，连接宇宙节奏$/)
})

test('the prompt contains only what belongs to the focus, and no example chart', () => {
  const day = computeMayaDay('2025-12-10')
  const describe = (birthday: string, focus: 'all' | 'today' | 'totem') =>
    describeForReading(focus, { day, birth: computeMayaBirth(birthday), birthday, concern: ' 学习 ' }).split('\n')
  expect(describe('1990-02-03', 'today')).toEqual([expect.stringMatching(/^今日信息：KIN 1，.*71\/100（门户日）/)])
  expect(describe('1990-02-03', 'totem')).toEqual([expect.stringContaining('图腾网络：'), '用户关注点：学习'])
  expect(describe('1990-02-03', 'all')).toHaveLength(4)
  expect(describe('1990-02-30', 'all')).toEqual([expect.stringContaining('今日信息'), '用户关注点：学习'])
})
