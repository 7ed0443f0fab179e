import { expect, test, vi } from 'vitest'
import { aiService } from '../ai/aiService'
import { withoutSamplePerson } from '../profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { isStandIn } from './answers'
import { generateAuspiciousHours, parseGoodHoursPlan } from './auspiciousHours'

const ask = vi.spyOn(aiService, 'generateContent')

const hour = (shichen: string) => ({ shichen, timeRange: ' 09:00-10:59 ', reason: '气顺' })
const highlight = { kind: 'good', date: '2024-02-10', title: '出行', note: '宜早' }
const plan = {
  today: { date: '2024-02-10', summary: '平稳', goodHours: [hour('巳')] },
  week: { range: 'w', highlights: [highlight] },
  month: { range: 'm', highlights: [highlight] },
}
const day = {
  dominantElement: '木',
  ganzhiDay: '甲辰',
  lunarDate: '农历正月初一',
  score: 80,
  level: '吉',
  yi: [],
  ji: [],
}
const person = withoutSamplePerson({ ...DEFAULT_USER_PROFILE, birthday: '1992-05-01' })
const request = {
  // The first double-hour of the next day has begun, but the prompt is about the calendar day.
  selectedDate: new Date(2024, 1, 10, 23, 30),
  daily: { ...day, ganzhiYear: '甲辰', ganzhiMonth: '丙寅', dayGan: '甲', dayZhi: '辰' },
  weekRange: '2024-02-05 ~ 2024-02-11',
  monthRange: '2024-02-01 ~ 2024-02-29',
  weekCandidates: [],
  monthCandidates: Array.from({ length: 31 }, (_, index) => ({ ...day, date: `日${index + 1}。`, weekday: '周六' })),
  userProfile: person,
}

test('parses a plan with text around it, with at most six hours, and drops incomplete hours and empty lists', () => {
  const incomplete = { ...hour('子'), reason: undefined }
  const withLists = { ...hour('丑'), suitableFor: [' '], avoid: [' 签约 ', 3] }
  const goodHours = [incomplete, withLists, ...[...'寅卯辰巳午未'].map(hour)]
  const answer = `好的：${JSON.stringify({ ...plan, today: { ...plan.today, goodHours }, riskTips: [] })}祝顺利`
  const guide = parseGoodHoursPlan(answer)
  expect(guide?.today.goodHours.map(({ shichen }) => shichen).join('')).toBe('丑寅卯辰巳午')
  expect(guide?.today.goodHours[0]).toEqual({
    shichen: '丑',
    timeRange: '09:00-10:59',
    reason: '气顺',
    avoid: ['签约'],
  })
  expect(guide?.riskTips).toBeUndefined()
})

test('resolves to a stand-in if the answer is invalid', async () => {
  const week = { range: 'w', highlights: [{ ...highlight, kind: 'great' }] }
  ask.mockResolvedValueOnce(JSON.stringify({ ...plan, week }))
  const guide = await generateAuspiciousHours(request)
  expect(guide).toMatchObject({ today: { date: '2024-02-10' }, week: { range: request.weekRange, highlights: [] } })
  expect(isStandIn(guide.today.summary)).toBe(true)
})

test('rejects if the request fails', async () => {
  vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  ask.mockRejectedValueOnce(new Error('offline'))
  await expect(generateAuspiciousHours(request)).rejects.toThrow('offline')
})

test('the prompt contains the selected day, the whole month, and the birth pillars in solar time', async () => {
  // In Ürümqi, 00:30 on the 10th is still the evening of the 9th in solar time.
  const birthPlace = { city: '乌鲁木齐', longitude: 87.6, latitude: 43.8 }
  const birth = { birthday: '2024-02-10', birthTime: '00:30', birthPlace }
  ask.mockResolvedValue('')
  await generateAuspiciousHours({ ...request, userProfile: { ...person, ...birth } })
  const prompt = ask.mock.lastCall![0]
  expect(prompt).toContain('"gregorian_date": "2024-02-10"')
  expect(prompt).toContain('日31。')
  expect(prompt).toContain('"dayMaster": "癸"')
})

test('the prompt contains no birth pillars if the time of birth is unknown', async () => {
  ask.mockResolvedValue('')
  await generateAuspiciousHours({ ...request, userProfile: { ...person, birthTime: '' } })
  expect(ask.mock.lastCall![0]).toContain('"bazi": null')
})
