/*
 * Checks the question data and the scoring of the psychology tests without rendering anything. One
 * group of tests guards the data: text lengths, counts, and the hidden letter, type or age behind
 * each answer. The other feeds made-up answers to the scoring functions and compares the results
 * with numbers worked out by hand. A deliberate change to the questions therefore usually needs
 * new expected values here.
 */
import { expect, test } from 'vitest'
import { getBigFiveLevel } from './bigFive/bigFiveDimensions'
import { BIG_FIVE_STATEMENTS, getBigFiveScores } from './bigFive/bigFiveStatements'
import { ENNEAGRAM_QUESTIONS, getEnneagramScores } from './enneagram/enneagramQuestions'
import { ENNEAGRAM_TYPES } from './enneagram/enneagramTypes'
import { getMbtiCode, MBTI_QUESTIONS } from './mbti/mbtiQuestions'
import { getEnergyPercent, getMentalAgeVerdict } from './mentalAge/comparison'
import { getMentalAge, MENTAL_AGE_QUESTIONS } from './mentalAge/mentalAgeQuestions'
import { getTemperamentScores, TEMPERAMENT_QUESTIONS } from './temperament/temperamentQuestions'
import { TEMPERAMENT_TYPES } from './temperament/temperamentTypes'

// Texts are short, so that a question and its answers fit on a small phone. The letter, type or age for which an answer
// counts is invisible: a wrong one would only falsify the results.

test('the MBTI questions are short, and each answer counts for the right letter', () => {
  expect(MBTI_QUESTIONS).toHaveLength(30)
  for (const { question, options } of MBTI_QUESTIONS) {
    expect(question).toMatch(/^.{4,13}？$/)
    // The second argument of `expect` is shown on failure, and tells which question the text
    // belongs to.
    for (const { text } of options) expect(text, question).toMatch(/^.{5,12}$/)
  }
  const letterPairs = MBTI_QUESTIONS.map(({ options }) => options.map(({ value }) => value).join('')).join(' ')
  // One pair per question, in the order of its options. Questions 4 and 27 have their letters the
  // other way round.
  expect(letterPairs).toBe('EI TF SN PJ EI TF SN JP SN EI TF JP EI TF JP TF SN EI SN TF TF JP SN EI SN JP IE TF SN JP')
})

test('the temperament questions are short, and each description has four phrases of four characters', () => {
  // A set drops repeated texts, so a statement that occurs twice would make it smaller.
  expect(new Set(TEMPERAMENT_QUESTIONS.map(({ question }) => question)).size).toBe(20)
  for (const { question } of TEMPERAMENT_QUESTIONS) expect(question).toMatch(/^[^？]{6,24}$/)
  for (const { description } of Object.values(TEMPERAMENT_TYPES)) expect(description).toMatch(/^(.{4}、){3}.{4}。$/)
})

test('the score of a temperament is the sum of its five answers', () => {
  // Questions 1 to 10 are about the first two temperaments.
  const answers = Object.fromEntries(TEMPERAMENT_QUESTIONS.map(({ id }) => [id, id <= 10 ? 2 : -1]))
  // Five answers of 2 make 10, and five of -1 make -5.
  const scores = { 胆汁质: 10, 多血质: 10, 粘液质: -5 }
  expect(getTemperamentScores(answers)).toEqual({ ...scores, 抑郁质: -5 })
  // Question 20 belongs to the last temperament: four answers of -1 and one of 2 make -2.
  expect(getTemperamentScores({ ...answers, 20: 2 })).toEqual({ ...scores, 抑郁质: -2 })
})

test('the enneagram answers are short and count for the right types, which have five strengths and weaknesses', () => {
  for (const { text } of ENNEAGRAM_QUESTIONS.flatMap(({ options }) => options)) expect(text).toMatch(/^.{1,24}$/)
  const types = ENNEAGRAM_QUESTIONS.map(({ options }) => options.map(({ value }) => value).join('')).join(' ')
  // Each pair holds the types of a question's two answers, so swapped answers or a wrong type show
  // up here.
  expect(types).toBe(
    '46 91 31 57 21 24 58 76 91 86 49 57 37 21 85 45 23 69 86 71 29 81 75 61 43 93 85 23 43 67 93 57 68 28 45 94',
  )
  const words = Object.values(ENNEAGRAM_TYPES).flatMap(({ strengths, weaknesses }) => [strengths, weaknesses])
  for (const five of words) expect(new Set(five).size).toBe(5)
})

test('each enneagram answer is a point for its type', () => {
  const choose = (index: number) =>
    Object.values(
      getEnneagramScores(Object.fromEntries(ENNEAGRAM_QUESTIONS.map(({ id, options }) => [id, options[index]!.value]))),
    )
  // Integer keys are listed in ascending order, so the first number belongs to type 1. It is 0, as
  // no pair above begins with 1. The numbers add up to 36, one point for each question.
  expect(choose(0)).toEqual([0, 7, 2, 6, 4, 4, 3, 5, 5])
  // Type 2 is never the second of a pair, and so gets nothing here.
  expect(choose(1)).toEqual([8, 0, 6, 2, 5, 4, 5, 3, 3])
})

test('the statements about the big five are short', () => {
  for (const { statement } of BIG_FIVE_STATEMENTS) expect(statement).toMatch(/^.{12,20}$/)
})

test('agreement raises the score of a trait, except for reversed statements', () => {
  const answerAll = (pick: (statement: (typeof BIG_FIVE_STATEMENTS)[number]) => number) =>
    Object.fromEntries(BIG_FIVE_STATEMENTS.map((statement) => [statement.id, pick(statement)]))
  const all = (score: number) => ({ O: score, C: score, E: score, A: score, N: score })
  // Without answers, each trait stays in the middle.
  expect(getBigFiveScores({})).toEqual(all(50))
  // Three of the five statements about a trait are not reversed.
  expect(getBigFiveScores(answerAll(() => 5))).toEqual(all(60))
  // Each answer now pushes its trait up by 10 points: 50 + 5 × 10 = 100. In the case before, three
  // push up and two down, which leaves 60.
  expect(getBigFiveScores(answerAll(({ reverse }) => (reverse ? 1 : 5)))).toEqual(all(100))
  // Statement 25 is a reversed one.
  expect(getBigFiveScores({ 25: 5 })).toEqual({ ...all(50), N: 40 })
})

test('the score of a trait is high from 70 on, and low up to 30', () => {
  // Both limits belong to the outer levels: 70 is already high and 30 still low.
  expect([70, 65, 35, 30].map(getBigFiveLevel)).toEqual(['偏高', '中等', '中等', '偏低'])
})

test('the reactions to each situation are sorted by age', () => {
  expect(MENTAL_AGE_QUESTIONS).toHaveLength(18)
  for (const { text, options } of MENTAL_AGE_QUESTIONS) {
    expect(text).toMatch(/^.{9,25}？$/)
    const ages = options.map(({ ageValue }) => ageValue)
    // `toSorted` returns a copy. With `sort`, the array would be compared with itself, and the
    // test could never fail.
    expect(ages, text).toEqual(ages.toSorted((a, b) => a - b))
  }
})

test('the mental age and its scores are averages of the chosen reactions', () => {
  /** Chooses the reaction with this index, or the last one if there are fewer. */
  const choose = (index: number) =>
    getMentalAge(
      Object.fromEntries(MENTAL_AGE_QUESTIONS.map(({ id, options }) => [id, Math.min(index, options.length - 1)])),
    )
  // The ages of the first reactions add up to 349, and 349 / 18 = 19.4.
  expect(choose(0)).toEqual({
    age: 19,
    scores: { vitality: 89, responsibility: 41, stability: 45, cognition: 53, maturity: 40 },
  })
  expect(choose(1)).toEqual({
    age: 33,
    scores: { vitality: 63, responsibility: 85, stability: 85, cognition: 86, maturity: 84 },
  })
  // Only question 1 has an index 3, with age 45; the others fall back to their third reaction. The
  // sum is 911, and 911 / 18 = 50.6 is rounded up.
  expect(choose(3)).toEqual({
    age: 51,
    scores: { vitality: 34, responsibility: 81, stability: 93, cognition: 79, maturity: 95 },
  })
})

test('compares the mental age with the real one', () => {
  // The differences lie at the limits of the verdicts: -11, 5 and 15 are the last values of
  // theirs, while -10 and 16 are the first of the next. Six characters are needed, as the first
  // and last verdicts share their first five.
  const verdicts = [-11, -10, -5, 5, 15, 16].map((difference) => getMentalAgeVerdict(30 + difference, 30).slice(0, 6))
  expect(verdicts).toEqual([
    '你拥有一颗极',
    '你的心态非常',
    '你的心理年龄',
    '你的心理年龄',
    '你比同龄人表',
    '你拥有一颗历',
  ])
})

test('the energy is above 50 % for a younger mind, and never below 10 %', () => {
  // 15 years younger gives 35 / 40 = 87.5 %. 26 years older would give -15 %, which is raised to
  // 10.
  expect([15, 0, -26].map(getEnergyPercent)).toEqual([87.5, 50, 10])
})

test('the MBTI code has the letters chosen more often, in a tie the second one', () => {
  const answerAll = (index: number) =>
    Object.fromEntries(MBTI_QUESTIONS.map(({ id, options }) => [id, options[index]!.value]))
  expect(getMbtiCode(answerAll(0))).toBe('ESTJ')
  expect(getMbtiCode(answerAll(1))).toBe('INFP')
  // S and N, and T and F, are tied at one each; the other two pairs are tied at zero.
  expect(getMbtiCode({ 1: 'S', 2: 'N', 3: 'T', 4: 'F' })).toBe('INFP')
})
