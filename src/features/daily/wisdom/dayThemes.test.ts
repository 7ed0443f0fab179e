import { expect, test } from 'vitest'
import { energyMetricsService } from '@/services/wellness/energyMetrics'
import { getShownTags, pickDailyTheme } from './dayThemes'

const guidance = energyMetricsService.getCelestialGuidance()
const term = (name: string) => pickDailyTheme({ name, isFestival: false, isSolarTerm: true }, guidance)
const festival = (name: string) => pickDailyTheme({ name, isFestival: true, isSolarTerm: false }, guidance)

test("an event without its own theme gets one from the day's guidance", () => {
  expect(pickDailyTheme(null, guidance)).toBeUndefined()
  expect(term('立春')?.headline).toBe('阳气初生，宜舒展身心')
  expect(term('小寒')).toMatchObject({ headline: '顺应小寒节律，调整身心', tags: ['节气', '时令'] })
  expect(festival('情人节')).toMatchObject({
    headline: '情人节当日，重在从容有序',
    yi: '深度沟通、户外运动。',
    ji: '冲动消费、深夜熬夜。',
  })
  const withoutGuidance = pickDailyTheme({ name: '大寒', isFestival: false, isSolarTerm: true }, { dos: [], donts: [] })
  expect(withoutGuidance).toMatchObject({ yi: '规律作息', ji: '情绪内耗' })
})

test('hides tags about food, tea and dampness', () => {
  expect(getShownTags(term('雨水')!)).toEqual([])
  expect(getShownTags(term('谷雨')!)).toEqual(['健脾'])
})
