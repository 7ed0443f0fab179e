import { expect, test } from 'vitest'
import { pickDailyTheme } from './dayThemes'

const guidance = { dos: ['深度沟通', '户外运动', '整理房间'], donts: ['冲动消费'] }
const term = (name: string, advice = guidance) => pickDailyTheme({ name, isFestival: false, isSolarTerm: true }, advice)
const festival = (name: string) => pickDailyTheme({ name, isFestival: true, isSolarTerm: false }, guidance)

test("an event without its own theme gets one from the day's guidance", () => {
  expect(term('立春').headline).toBe('阳气初生，宜舒展身心')
  expect(term('小寒')).toMatchObject({ headline: '顺应小寒节律，调整身心', tags: ['节气', '时令'] })
  expect(festival('情人节')).toMatchObject({
    headline: '情人节当日，重在从容有序',
    yi: '深度沟通、户外运动。',
    ji: '冲动消费。',
  })
})

test('a theme from empty guidance has general advice', () => {
  expect(term('大寒', { dos: [], donts: [] })).toMatchObject({ yi: '规律作息', ji: '情绪内耗' })
})
