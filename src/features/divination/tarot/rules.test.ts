import { afterEach, expect, test, vi } from 'vitest'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { getMoonEnergy } from '@/utils/calendar/moon'
import { getDateKey } from '@/utils/days'
import { TAROT_DECK } from './catalogue'
import { type DrawnCard, drawSpread, TAROT_SPREADS } from './deck'
import { findCards } from './findCards'
import { analyzeTarotCombination, buildOfflineTarotReading } from './localReading'
import { moonPhaseRecords, precomputeMoonDays, readMoonOfDay, upsertMoonPhaseRecord } from './moonEnergy'

afterEach(() => void vi.useRealTimers())

/** Finds cards by name; a minus marks reversed ones. */
const draw = (names: string): DrawnCard[] =>
  names.split(' ').map((name, index) => ({
    card: TAROT_DECK.find((card) => card.name === name.replace('-', ''))!,
    orientation: name.startsWith('-') ? 'reversed' : 'upright',
    positionId: String(index),
    positionName: `位${index}`,
    positionDesc: '',
  }))

test('deals a different card to each position, and leaves the deck unchanged', () => {
  const order = [...TAROT_DECK]
  const drawn = drawSpread(TAROT_DECK, 'celtic_cross')
  expect(drawn.map(({ positionId }) => positionId)).toEqual(TAROT_SPREADS.celtic_cross.positions.map(({ id }) => id))
  expect(new Set(drawn.map(({ card }) => card.id)).size).toBe(10)
  expect(TAROT_DECK).toEqual(order)
})

test.each([
  ['愚者', ['大阿卡纳占比偏高']],
  ['-圣杯二', ['逆位偏多', '小阿卡纳中“圣杯”偏多']],
  ['星星 宝剑三 圣杯五', ['小阿卡纳中“宝剑”偏多']],
  ['愚者 权杖二 圣杯三 宝剑四 星币五', ['组合信息较为均衡']],
  ['愚者 恋人 权杖七 圣杯七 宝剑七 圣杯三 宝剑三 星币二 星币九', ['出现重复数字：3×2，7×3。']],
])('notes what stands out in the draw %s', (names, notes) => {
  const found = analyzeTarotCombination(draw(names))
  expect(found).toHaveLength(notes.length)
  for (const [index, note] of notes.entries()) expect(found[index]).toMatch(new RegExp(`^${note}`))
})

test('without AI, reads three cards as a timeline, and others one by one with the question', () => {
  const nobody = withoutSamplePerson(DEFAULT_USER_PROFILE)
  const timeline = buildOfflineTarotReading(nobody, 'three', '换工作吗', draw('星星 宝剑三 -圣杯五'))
  expect(timeline).toMatch(/^星星正位：.+\n宝剑三正位：.+\n圣杯五逆位：.+\n\n.+\n未来趋势由圣杯五引导，需调整方向。/)
  expect(timeline).not.toContain('换工作吗')
  const single = buildOfflineTarotReading(nobody, 'single', '换工作吗', draw('-星星'))
  expect(single).toMatch(/^单张牌解读\n问题：换工作吗\n\n牌位解读：\n1\. 位0：星星（逆位）\n关键词：失望、/)
})

test('without AI, mentions the user’s zodiac sign, but not that of the sample person', () => {
  const nobody = withoutSamplePerson(DEFAULT_USER_PROFILE)
  expect(buildOfflineTarotReading(nobody, 'single', '', draw('星星'))).not.toContain('用户画像')
  const known = withoutSamplePerson({ ...DEFAULT_USER_PROFILE, birthday: '1985-11-02', zodiac: '天蝎座', mbti: '' })
  expect(buildOfflineTarotReading(known, 'single', '', draw('星星'))).toContain('\n用户画像：天蝎座。\n\n')
})

test('finds cards by any of their texts, within both filters', () => {
  expect(findCards('', 'all', 'cups')).toHaveLength(14)
  expect(findCards('', 'major', 'cups')).toEqual([])
  expect(findCards('  QUEEN of ', 'all', 'all').map(({ name }) => name)).toEqual([
    '权杖王后',
    '圣杯王后',
    '宝剑王后',
    '星币王后',
  ])
  expect(findCards('四角的活物', 'all', 'all').map(({ name }) => name)).toEqual(['命运之轮', '世界'])
})

test('saves one moon record per day, at most 60, but also returns the one that it drops', () => {
  const on = (day: number, hour = 9) => getMoonEnergy(new Date(2026, 0, day, hour))
  void moonPhaseRecords.write([])
  for (let day = 1; day <= 60; day++) upsertMoonPhaseRecord(on(day))
  const [first] = upsertMoonPhaseRecord(on(61))
  expect(upsertMoonPhaseRecord(on(61, 21))).toMatchObject([{ id: first!.id }, ...Array(59).fill({})])
  expect(moonPhaseRecords.read()).toHaveLength(60)
  expect(moonPhaseRecords.read().at(-1)!.dateYMD).toBe('2026-01-02')
  expect(upsertMoonPhaseRecord(on(62))).toHaveLength(61)
})

test('the moon of a day is the same at every hour, precomputed or not', () => {
  vi.useFakeTimers({ now: new Date(2026, 0, 5, 23) })
  precomputeMoonDays(getDateKey())
  // 14 days are precomputed: the 16th is one of them, the 23rd isn't. On both days, the moon is already in the next
  // sign at 23:00.
  const signs = [16, 23].map((day) => {
    vi.setSystemTime(new Date(2026, 0, day, 23))
    return readMoonOfDay(getDateKey()).moonSign.sign
  })
  expect(signs).toEqual(['射手座', '双鱼座'])
})
