import { expect, test } from 'vitest'
import { getShownTags, pickDailyTheme } from './dayThemes'

const guidance = { dos: ['深度沟通', '户外运动', '整理房间'], donts: ['冲动消费'] }
const term = (name: string, advice = guidance) => pickDailyTheme({ name, isFestival: false, isSolarTerm: true }, advice)
const festival = (name: string) => pickDailyTheme({ name, isFestival: true, isSolarTerm: false }, guidance)

test('a day without an event has no theme', () => {
  expect(pickDailyTheme(null, guidance)).toBeUndefined()
})

test("an event without its own theme gets one from the day's guidance", () => {
  expect(term('立春')?.headline).toBe('阳气初生，宜舒展身心')
  expect(term('小寒')).toMatchObject({ headline: '顺应小寒节律，调整身心', tags: ['节气', '时令'] })
  expect(festival('情人节')).toMatchObject({
    headline: '情人节当日，重在从容有序',
    yi: '深度沟通、户外运动。',
    ji: '冲动消费。',
  })
})

test('such a theme has general advice if the guidance is empty', () => {
  expect(term('大寒', { dos: [], donts: [] })).toMatchObject({ yi: '规律作息', ji: '情绪内耗' })
})

test('hides tags about food, tea and dampness', () => {
  expect(term('谷雨')?.tags).toEqual(['饮茶', '健脾'])
  expect(getShownTags(term('谷雨')!)).toEqual(['健脾'])
  expect(getShownTags(term('雨水')!)).toEqual([])
})
