import { clamp } from '@/utils/numbers'

/** Used if the user's age is unknown. */
export const ASSUMED_AGE = 25

/** `upTo`: the maximum of mental age minus real age, in years. */
const VERDICTS: readonly (readonly [upTo: number, verdict: string])[] = [
  [-11, '你拥有一颗极为年轻的童心，看待世界的眼光依然充满好奇与纯真。'],
  [-6, '你的心态非常活泼，比实际年龄更具朝气，充满探索欲。'],
  [5, '你的心理年龄与实际年龄非常契合，既有活力又不失稳重。'],
  [15, '你比同龄人表现得更为成熟稳重，看待问题深刻且有前瞻性。'],
  [Number.POSITIVE_INFINITY, '你拥有一颗历经沧桑、从容淡定的老灵魂，对世事已洞若观火。'],
]

export const getMentalAgeVerdict = (mentalAge: number, realAge: number) =>
  VERDICTS.find(([upTo]) => mentalAge - realAge <= upTo)![1]

/** The filled part of the bar, which is never empty or full. Its whole width stands for 20 years older to 20 younger. */
export const getEnergyPercent = (yearsYounger: number) => clamp(((yearsYounger + 20) / 40) * 100, 10, 90)
