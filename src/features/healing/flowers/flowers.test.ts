import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { buildFlowerHealingPrompt, generateFlowerWords, refineDailyFlowerWithAI } from '@/services/prompts/flowers'
import { moodDiaryService } from '@/services/wellness/moodDiary'
import { HOUR_MS } from '@/utils/days'
import { readPalette } from '@/utils/hues'
import {
  buildDailyFlowerInput,
  type DailyFlowerInput,
  getDailyFlowerCard,
  getExpiredWordingTime,
  pickLocalDailyFlower,
  readDailyFlowerWords,
  saveDailyFlower,
  saveDailyFlowerWords,
} from './dailyFlower'
import { FLOWER_CATEGORIES, FLOWER_CHAKRAS, FLOWER_MOODS, FLOWERS, isLightFlowerColor } from './flowerCatalogue'
import { chooseFlower, describeChakraFocus, flowerMatchesMood } from './flowerChoice'
import { getDiaryMoodType, logFlowerMood } from './flowerRecords'
import { searchFlowers } from './searchFlowers'

beforeEach(resetStoreForTests)
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const mockAnswer = (answer: string) => vi.spyOn(aiService, 'generateContent').mockResolvedValueOnce(answer)

const ids = (flowers: readonly { id: string }[]) => flowers.map(({ id }) => id).join()

test('all flowers have short, unique texts and valid colours, and each category has some', () => {
  for (const flower of FLOWERS) {
    // The collection shows name and meaning in narrow tiles, two to a line.
    expect(flower.name, flower.id).toMatch(/^.{2,5}$/)
    expect(flower.flowerLanguage, flower.id).toMatch(/^.{4,10}$/)
    expect(flower.healingMessage, flower.id).toMatch(/。$/)
    expect(readPalette(flower.color), flower.id).toBeDefined()
  }
  for (const field of ['id', 'name', 'flowerLanguage', 'healingMessage', 'color'] as const) {
    expect(new Set(FLOWERS.map((flower) => flower[field])).size, field).toBe(52)
  }
  const countIn = (category: string) => FLOWERS.filter((flower) => flower.category === category).length
  expect(FLOWER_CATEGORIES.map(({ id }) => countIn(id))).toEqual([12, 11, 17, 12])
})

test('finds the flowers with pale colours', () => {
  expect(ids(FLOWERS.filter(({ color }) => isLightFlowerColor(color)))).toBe(
    'lily_of_the_valley,baby_breath,white_rose,calla_lily,daisy,jasmine,lily,gardenia,cherry_blossom,lotus,carnation_white,magnolia',
  )
})

test('the tables of chakras and moods name only existing flowers', () => {
  const named = [...Object.keys(FLOWER_CHAKRAS), ...FLOWER_MOODS.map(({ matchId }) => matchId)]
  expect(named.filter((id) => !FLOWERS.some((flower) => flower.id === id))).toEqual([])
})

test('searches names and moods, and ignores case', () => {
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
  /** The flowers for many random numbers from 0 up to 1, if lavender was just picked for the mood. */
  const drawAllAfter = (earlierMood: string) => {
    const records = [{ mood: earlierMood, flower: { id: 'lavender' }, timestamp: 0 }]
    return Array.from({ length: 200 }, (_, index) => {
      random.mockReturnValue(index / 200)
      return chooseFlower('焦灼不安', 'lavender', {}, records).id
    })
  }
  expect(drawAllAfter('情绪低落')).toContain('lavender')
  expect(drawAllAfter('焦灼不安')).not.toContain('lavender')
})

test('summarises the chakras with the most extreme scores, and ignores invalid ones', () => {
  const scores = { root: -30, heart: 40, throat: 39.4, crown: -29, solar: 'much' }
  expect(describeChakraFocus(scores)).toEqual({
    focus: ['heart', 'throat'],
    summary: '心轮 偏强(40)，喉轮 波动(39)，海底轮 偏弱(-30)',
    hasStatus: true,
  })
  expect(describeChakraFocus(undefined)).toEqual({ focus: [], summary: '', hasStatus: false })
})

const findMood = (name: string) => FLOWER_MOODS.find(({ mood }) => mood === name)!

test('the mood diary has the last mood that was chosen on a day', async () => {
  await logFlowerMood(findMood('焦灼不安'))
  await logFlowerMood(findMood('需要平静'))
  expect(moodDiaryService.getAllEntries()).toMatchObject([{ moodType: 'anxious', description: '需要平静' }])
})

test.each([
  ['with a text of their own', 'happy', '和妈妈散步', undefined],
  ['with a changed type', 'happy', '需要平静', undefined],
  ['with an added sensation', 'anxious', '需要平静', 'tight'],
] as const)('never overwrites an entry of the user: %s', async (_, moodType, description, sensation) => {
  const written = await moodDiaryService.saveMood(moodType, description, new Date(), sensation)
  await logFlowerMood(findMood('焦灼不安'))
  expect(moodDiaryService.getAllEntries()).toEqual([written])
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
  mockAnswer('为你写好了：{"flowerLanguage":"慢慢来","healingMessage":"","energyTags":["#静",3,{"a":1}]}。')
  const words = { flowerLanguage: '慢慢来', healingMessage: undefined, energyTags: ['#静'], color: undefined }
  expect(await generateFlowerWords(request)).toEqual(words)
})

test('the prompt has the zodiac sign and MBTI type, if known', () => {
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
  // Only earlier days count.
  expect(drawAfter('2025-03-02', '2025-03-01')).toBe('orchid')
  expect(drawAfter('2025-02-23')).not.toBe('orchid')
})

test('ignores the biorhythm and zodiac sign of the sample person', () => {
  const input = buildDailyFlowerInput(withoutSamplePerson(DEFAULT_USER_PROFILE), '2025-03-01')
  expect(input).toMatchObject({ zodiac: '', score: 0 })
})

test('AI texts can change neither the flower nor its colour', async () => {
  const { data } = getDailyFlowerCard(taurus)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  mockAnswer('{"flower":"玫瑰","tip":"别的花"}')
  expect(await refineDailyFlowerWithAI(taurus, data)).toBeNull()
  mockAnswer('```json\n{"flower":"兰花","luckyColor":"红","tip":" 慢一点 ","energyTags":"无"}\n```')
  expect(await refineDailyFlowerWithAI(taurus, data)).toEqual({ ...data, tip: '慢一点' })
})

test('AI texts expire after six hours', () => {
  vi.useFakeTimers({ now: new Date(2025, 2, 1, 8) })
  saveDailyFlower(taurus)
  const { data, generatedAt } = getDailyFlowerCard(taurus)
  expect(readDailyFlowerWords(taurus)).toBeUndefined()

  vi.advanceTimersByTime(1000)
  const worded = { ...data, tip: '慢一点' }
  saveDailyFlowerWords(taurus, worded)
  const wordedAt = Date.now()
  expect(getDailyFlowerCard(taurus)).toMatchObject({ flowerId: 'orchid', generatedAt, refreshedAt: wordedAt })
  vi.advanceTimersByTime(6 * HOUR_MS)
  expect(readDailyFlowerWords(taurus)).toEqual(worded)
  vi.advanceTimersByTime(1)
  expect(readDailyFlowerWords(taurus)).toBeUndefined()
  expect(getExpiredWordingTime(taurus, new Date())).toBe(wordedAt)
})
