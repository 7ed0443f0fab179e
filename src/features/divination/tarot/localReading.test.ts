import { expect, test } from 'vitest'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { TAROT_DECK } from './catalogue'
import type { DrawnCard } from './deck'
import { analyzeTarotCombination, buildOfflineTarotReading } from './localReading'

/** Finds cards by name; a minus marks reversed ones. */
const draw = (names: string): DrawnCard[] =>
  names.split(' ').map((name, index) => ({
    card: TAROT_DECK.find((card) => card.name === name.replace('-', ''))!,
    orientation: name.startsWith('-') ? 'reversed' : 'upright',
    positionId: String(index),
    positionName: `位${index}`,
    positionDesc: '',
  }))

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
