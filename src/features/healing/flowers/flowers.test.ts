import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { buildFlowerHealingPrompt, generateFlowerWords, refineDailyFlowerWithAI } from '@/services/prompts/flowers'
import { moodDiaryService } from '@/services/wellness/moodDiary'
import { readPalette } from '@/utils/hues'
import {
  buildDailyFlowerInput,
  type DailyFlowerInput,
  getDailyFlowerCard,
  getExpiredWordingTime,
  pickLocalDailyFlower,
  readDailyFlowerWords,
  recordDailyFlower,
  saveDailyFlowerWords,
} from './dailyFlower'
import { FLOWER_CATEGORIES, FLOWER_CHAKRAS, FLOWER_MOODS, FLOWERS, isLightFlowerColor } from './flowerCatalogue'
import { chooseFlower, describeChakraFocus, flowerMatchesMood } from './flowerChoice'
import { getDiaryMoodType, logFlowerMood } from './flowerRecords'
import { searchFlowers } from './searchFlowers'

const answer = vi.spyOn(aiService, 'generateContent')

beforeEach(() => {
  resetStoreForTests()
  answer.mockReset()
})
afterEach(() => void vi.useRealTimers())

const ids = (flowers: readonly { id: string }[]) => flowers.map(({ id }) => id).join()

test('all flowers have unique texts and valid colours, and can be searched by name and mood', () => {
  for (const flower of FLOWERS) {
    expect(flower.name, flower.id).toMatch(/^.{2,5}$/)
    expect(flower.flowerLanguage, flower.id).toMatch(/^.{4,10}$/)
    expect(flower.healingMessage, flower.id).toMatch(/^.{9,21}。$/)
    expect(readPalette(flower.color), flower.id).toBeDefined()
  }
  for (const field of ['id', 'name', 'flowerLanguage', 'healingMessage', 'color'] as const) {
    expect(new Set(FLOWERS.map((flower) => flower[field])).size, field).toBe(52)
  }
  const countIn = (category: string) => FLOWERS.filter((flower) => flower.category === category).length
  expect(FLOWER_CATEGORIES.map(({ id }) => countIn(id))).toEqual([12, 11, 17, 12])
  expect(ids(FLOWERS.filter(({ color }) => isLightFlowerColor(color)))).toBe(
    'lily_of_the_valley,baby_breath,white_rose,calla_lily,daisy,jasmine,lily,gardenia,cherry_blossom,lotus,carnation_white,magnolia',
  )
  const named = [...Object.keys(FLOWER_CHAKRAS), ...FLOWER_MOODS.map(({ matchId }) => matchId)]
  expect(named.filter((id) => !FLOWERS.some((flower) => flower.id === id))).toEqual([])
  expect(ids(searchFlowers('ROSE'))).toBe('white_rose,red_rose,yellow_rose')
  expect(ids(searchFlowers('孤独'))).toBe('baby_breath,hydrangea')
})

test.each([
  ['焦灼不安', 'lavender', 'anxious'],
  ['情绪低落', 'sunflower', 'sad'],
  ['压力山大', 'chamomile,plum_blossom', 'tired'],
  ['感到孤独', 'baby_breath,hydrangea', 'sad'],
  ['迷茫无措', 'sunflower,jasmine,anemone', 'anxious'],
  ['需要平静', 'daisy,magnolia,azalea', 'anxious'],
  ['需要力量', 'gardenia,osmanthus', 'tired'],
  ['期待转机', 'lily_of_the_valley,iris,freesia,anemone,clover', 'excited'],
  ['渴望被爱', 'white_rose,camellia', 'sad'],
  ['难以释怀', 'poppy,violet', 'sad'],
  ['社交紧绷', '', 'anxious'],
  ['想要勇气', 'plum_blossom,dandelion', 'excited'],
])('the mood %s matches the flowers "%s", and is saved in the mood diary as %s', (mood, flowers, moodType) => {
  expect(ids(FLOWERS.filter((flower) => flowerMatchesMood(mood, flower)))).toBe(flowers)
  expect(getDiaryMoodType(mood)).toBe(moodType)
})

test('avoids a flower that was just picked, unless it was for another mood', () => {
  const random = vi.spyOn(Math, 'random')
  const drawAll = (...moods: string[]) => {
    const records = moods.map((mood, index) => ({ mood, flower: { id: 'lavender' }, timestamp: index }))
    return Array.from({ length: 200 }, (_, index) => {
      random.mockReturnValue(index / 200)
      return chooseFlower('焦灼不安', 'lavender', {}, records).id
    })
  }
  expect(drawAll('情绪低落')).toContain('lavender')
  expect(drawAll('焦灼不安')).not.toContain('lavender')
  random.mockRestore()
})

test('summarises the chakras with the most extreme scores', () => {
  const scores = { root: -30, heart: 40, throat: 39.4, crown: -29, solar: 'much' }
  expect(describeChakraFocus(scores)).toEqual({
    focus: ['heart', 'throat'],
    summary: '心轮 偏强(40)，喉轮 波动(39)，海底轮 偏弱(-30)',
    hasStatus: true,
  })
  expect(describeChakraFocus(undefined)).toEqual({ focus: [], summary: '', hasStatus: false })
})

test('never overwrites an entry that the user wrote in the mood diary', async () => {
  const uneasy = FLOWER_MOODS[0]
  const calm = FLOWER_MOODS[5]
  await logFlowerMood(uneasy)
  await logFlowerMood(calm)
  expect(moodDiaryService.getAllEntries()).toMatchObject([{ moodType: 'anxious', description: '需要平静' }])
  for (const [moodType, description, sensation] of [
    ['happy', '和妈妈散步', undefined],
    ['happy', '需要平静', undefined],
    ['anxious', '需要平静', 'tight'],
  ] as const) {
    const written = await moodDiaryService.saveMood(moodType, description, new Date(), sensation)
    await logFlowerMood(uneasy)
    expect(moodDiaryService.getAllEntries()).toEqual([written])
  }
})

const request = {
  ...withoutSamplePerson(DEFAULT_USER_PROFILE),
  mood: '需要平静',
  flower: FLOWERS[0]!,
  chakraSummary: '',
  chakraNames: [],
  earlierFlowers: [],
}

test('finds the JSON of a card in prose, and drops tags that are not strings', async () => {
  answer.mockResolvedValue(
    '为你写好了：{"flowerLanguage":"慢慢来","healingMessage":"","energyTags":["#静",3,{"a":1}]}。',
  )
  const words = { flowerLanguage: '慢慢来', healingMessage: undefined, energyTags: ['#静'], color: undefined }
  expect(await generateFlowerWords(request)).toEqual(words)
  const known = buildFlowerHealingPrompt({ ...request, zodiac: '金牛座', mbti: 'INFJ' })
  expect(known).toContain('- 基础资料：金牛座, INFJ\n')
  expect(buildFlowerHealingPrompt(request)).toContain('- 基础资料：未知座, 未知\n')
})

// --- the flower of the day ------------------------------------------------------------------------------------------

const taurus: DailyFlowerInput = {
  day: '2025-03-01',
  zodiac: '金牛座',
  elementName: '金',
  elementDescription: '今日金行主导',
  score: 12,
}

test('picks the flower of the day by date, sign, element and biorhythm, and avoids recent ones', () => {
  const { flowerId, data } = pickLocalDailyFlower(taurus)
  expect(flowerId).toBe('orchid')
  expect(data).toEqual({
    flower: '兰花',
    flowerLanguage: '高洁、淡雅',
    luckyColor: '银白金',
    luckyColorHex: '#94A3B8',
    tip: '不争不抢，自有风骨。 先安顿身心，再处理外界事务。',
    energyTags: ['#金行平衡', '#行动能量', '#花语指引'],
  })
  const drawAfter = (...dates: string[]) => {
    void writeText(
      'solvane_daily_flower_history_v2',
      JSON.stringify(dates.map((date) => ({ date, flowerId: 'orchid' }))),
    )
    return pickLocalDailyFlower(taurus).flowerId
  }
  expect(drawAfter('2025-03-02', '2025-03-01')).toBe('orchid')
  expect(drawAfter('2025-02-23')).not.toBe('orchid')
})

test('ignores the biorhythm and zodiac sign of the sample person', () => {
  const input = buildDailyFlowerInput(withoutSamplePerson(DEFAULT_USER_PROFILE), '2025-03-01')
  expect(input).toMatchObject({ zodiac: '', score: 0 })
})

test('AI texts expire after six hours, and can change neither the flower nor its colour', async () => {
  vi.useFakeTimers({ now: new Date(2025, 2, 1, 8) })
  recordDailyFlower(taurus)
  const { data, generatedAt } = getDailyFlowerCard(taurus)
  expect(readDailyFlowerWords(taurus)).toBeUndefined()

  vi.spyOn(console, 'error').mockImplementation(() => {})
  answer.mockResolvedValueOnce('{"flower":"玫瑰","tip":"别的花"}')
  expect(await refineDailyFlowerWithAI(taurus, data)).toBeNull()
  answer.mockResolvedValueOnce('```json\n{"flower":"兰花","luckyColor":"红","tip":" 慢一点 ","energyTags":"无"}\n```')
  const worded = (await refineDailyFlowerWithAI(taurus, data))!
  expect(worded).toEqual({ ...data, tip: '慢一点' })

  vi.advanceTimersByTime(1000)
  saveDailyFlowerWords(taurus, worded)
  const wordedAt = Date.now()
  expect(getDailyFlowerCard(taurus)).toMatchObject({ flowerId: 'orchid', generatedAt, refreshedAt: wordedAt })
  vi.advanceTimersByTime(21_600_000)
  expect(readDailyFlowerWords(taurus)).toEqual(worded)
  vi.advanceTimersByTime(1)
  expect(readDailyFlowerWords(taurus)).toBeUndefined()
  expect(getExpiredWordingTime(taurus, new Date())).toBe(wordedAt)
})
